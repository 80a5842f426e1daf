import {type ComponentRef, useRef, useState} from 'react'
import {ActivityIndicator, type LayoutChangeEvent, type ScrollView, StyleSheet, View} from 'react-native'
import type {SubmittedProduct} from '#/blocks/product/editedProduct'
import {Product} from '#/blocks/product/Product'
import {type EditableProduct, editableFieldsOf} from '#/blocks/product/products'
import {iconIDs} from '#/core/icons'
import type {Failure} from '#/core/outcomes'
import {Inert} from '#/device/Inert'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useDialog} from '#/ui/AlertModal'
import {Button} from '#/ui/Button'
import {HelpText} from '#/ui/HelpText'
import {palette} from '#/ui/palette'
import {useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {EmptyBox} from '../EmptyBox'
import {rejectUnlessPaymentsAdmin} from '../rejectUnlessPaymentsAdmin'
import {newProduct} from './productRequest'
import {useEditedProduct} from './useEditedProduct'

const log = (action: string, details?: object) => Analytics.logEvent(`touch_commerceProducts_${action}`, details)

async function fetchProducts() {
  const {data} = await rejectUnlessPaymentsAdmin(Database.fetchStripeConnectedAccountProducts())
  return Array.isArray(data) ? data.map(editableFieldsOf) : []
}

/** The products that an app sells on its screens and uses in invoices. One of them can be edited at a time. */
export function CommerceProducts() {
  const showDialog = useDialog()
  const products = useRead(fetchProducts, [])
  /**
   * The product in the editor. `opened` contains the fields that it had when the editor was opened. For a new product,
   * `productID` and `opened` are missing.
   */
  const [selection, setSelection] = useState<{productID?: string; opened?: EditableProduct} | null>(null)
  const [isChanged, setIsChanged] = useState(false)
  const [isSending, setIsSending] = useState(false)
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null)
  const isInView = useRef(false)
  const all = products.value ?? []
  const isNew = Boolean(selection && !selection.productID)
  // A colleague may have deleted the product meanwhile.
  const editedProduct = isNew || all.some(({productID}) => productID === selection?.productID) ? selection : null
  // `newer` contains texts that a colleague has changed since the editor was opened. `forget` discards them.
  const {newer, store, forget} = useEditedProduct(selection?.opened)
  useAskBeforeLeaving(Boolean(editedProduct) && isChanged && !isSending)

  const create = () => {
    log('startCreatingProduct')
    isInView.current = false
    setSelection({})
  }
  const scrollIntoView = ({nativeEvent}: LayoutChangeEvent) => {
    if (!isInView.current) scroller.current?.scrollTo({y: nativeEvent.layout.y})
    isInView.current = true
  }
  const edit = (product: EditableProduct) => {
    const {productID} = product
    log('startEditingProduct', {productID})
    forget()
    setSelection({productID, opened: product})
  }
  const cancel = () => {
    log('cancelEditingProduct', {productID: editedProduct?.productID})
    setSelection(null)
  }
  const send = async (request: Promise<object>) => {
    setIsSending(true)
    // If the server refuses, a colleague may have changed the product, so reload it.
    const undo = ({ending}: Failure) => (ending === 'refused' ? void products.refetch() : undefined)
    if (await save(request, {undo})) {
      await products.refetch()
      setSelection(null)
    }
    setIsSending(false)
  }
  const saveProduct = (result: SubmittedProduct) => {
    const {productID} = result
    log('saveProduct', {...result, productID: productID ?? 'new'})
    const old = all.find(product => product.productID === productID)
    return send(old ? store(result, old) : Database.stripeConnectedAccountCreateProduct(newProduct(result)))
  }
  const archive = (productID: string) => {
    log('archiveProduct', {productID})
    void send(Database.stripeConnectedAccountEditProduct(productID, {active: false}))
  }
  const askToArchive = (productID: string) => {
    log('pressDeleteProduct')
    showDialog({
      title: 'Delete this product?',
      message: "This will archive the product. Make sure you're not using it in any screens.",
      cancel: {text: '✋ Cancel'},
      confirm: {text: '💥 Delete', onPress: () => archive(productID)},
    })
  }
  const editor = {isEditing: true, onChange: setIsChanged, onSave: saveProduct, onCancel: cancel}

  return (
    <ScreenContainer
      title="Products & Services"
      wait={products}
      scroller={scroller}
      header={
        isSending ? (
          <View style={styles.sending}>
            <ActivityIndicator size="large" color={palette.textBody} accessibilityLabel="Loading" />
          </View>
        ) : null
      }
    >
      {/* Hidden while sending, not unmounted, so that the input and the scroll position stay. */}
      <Inert isInert={isSending}>
        <View style={isSending && styles.hidden}>
          {all.length === 0 && !editedProduct ? (
            <EmptyBox text="No products or services yet" size={24}>
              <AddButton text="Add a product/service" onPress={create} />
            </EmptyBox>
          ) : (
            <>
              <HelpText noteStyle text={<Advice />} style={editedProduct && styles.dimmed} />
              {all.map(product =>
                product.productID === editedProduct?.productID ? (
                  <Product
                    key={product.productID}
                    {...product}
                    {...editor}
                    newer={newer}
                    onArchive={() => askToArchive(product.productID)}
                  />
                ) : (
                  <Touchable key={product.productID} disabled={Boolean(editedProduct)} onPress={() => edit(product)}>
                    <Product {...product} isEditingAProduct={Boolean(editedProduct)} />
                  </Touchable>
                ),
              )}
              {isNew ? (
                <View onLayout={scrollIntoView}>
                  <Product isNew price={0} {...editor} />
                </View>
              ) : null}
              {editedProduct ? null : <AddButton text="Add another" onPress={create} />}
            </>
          )}
        </View>
      </Inert>
    </ScreenContainer>
  )
}

const Advice = () => (
  <Text>
    {'Touch any product to edit it. You can add any of these products to screens in your app.\n\n'}
    <Text style={styles.bold}>Important:</Text>
    {
      ' To comply with Apple & Google app store requirements, you can only sell goods or services that will be consumed '
    }
    <Text style={styles.italic}>outside</Text>
    {' of your app (like t-shirts, event tickets, etc.). You cannot charge users to unlock content within your app.'}
  </Text>
)

const AddButton = (button: {text: string; onPress: () => void}) => (
  <Button {...button} icon={iconIDs['plus-circle-outline']} color={Glob.get('primaryColor')} textStyle={styles.bold} />
)

const styles = StyleSheet.create({
  /** Takes up no space, so that the list doesn't move. */
  sending: {zIndex: 1, height: 0, top: 80, alignItems: 'center'},
  hidden: {opacity: 0},
  dimmed: {opacity: 0.3},
  bold: {fontWeight: 'bold'},
  italic: {fontStyle: 'italic'},
})
