import type {ReactNode} from 'react'
import {ActivityIndicator, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {AuthScreenHeader, authBody} from '#/people/AuthScreenHeader'
import {Rex} from '#/services/Rex'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {asTextOnWhite} from '#/ui/readable'
import {ScreenContainer} from '#/ui/ScreenContainer'

export type CodeFormProps = {
  cannotNavigateBack?: boolean
  title: string
  subtitle: string
  placeholder: string
  isInCapitals?: boolean
  code: string
  setCode: (code: string) => void
  buttonText: string
  isChecking: boolean
  onSubmit: () => void
  /** Rendered below the field. */
  hint?: ReactNode
  /** Rendered below the button. */
  children?: ReactNode
}

/** A form for a passcode or the code of an invitation, which the server checks. */
export const CodeForm = ({
  cannotNavigateBack,
  title,
  subtitle,
  placeholder,
  isInCapitals,
  code,
  setCode,
  buttonText,
  isChecking,
  onSubmit,
  hint,
  children,
}: CodeFormProps) => (
  <ScreenContainer cannotNavigateBack={cannotNavigateBack} style={authBody}>
    <AuthScreenHeader title={title} subtitle={subtitle} />
    <InputBox
      placeholder={placeholder}
      icon={iconIDs['ticket-confirmation-outline']}
      autoCapitalize={isInCapitals ? 'characters' : undefined}
      value={code}
      onChangeText={setCode}
      onSubmitEditing={onSubmit}
    />
    {hint}
    <View style={{marginTop: 30}}>
      {isChecking ? (
        <ActivityIndicator
          size="large"
          color={asTextOnWhite(Rex.getConfig()?.colors?.button)}
          accessibilityLabel="Loading"
          style={{height: 60}}
        />
      ) : (
        <Button text={buttonText} isIncomplete={code === ''} textStyle={{fontWeight: 'bold'}} onPress={onSubmit} />
      )}
    </View>
    {children}
  </ScreenContainer>
)
