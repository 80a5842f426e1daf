import type {Child, ChildForm} from '#/core/partnerRecords'
import {useComingBack} from '#/device/useComingBack'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'
import type {AlertContent} from '#/ui/AlertModal'
import {palette} from '#/ui/palette'
import type {Reading} from '#/ui/reading'
import {Text} from '#/ui/Text'
import {formPreview} from './formPreview'
import {InfoCard, Nothing} from './InfoCard'
import {PaperList, PaperShape} from './PaperList'

type Props = {
  child: Child
  forms: Reading<ChildForm[]>
  /** After one was open outside the app: it may be filled in now. */
  onReturn: () => void
  setAlert: (alert: AlertContent) => void
}

const titleOf = ({formTemplate}: ChildForm) => formTemplate?.name || 'Form'

/** What the school asks the family to fill in. */
export function Forms({child, forms, onReturn, setAlert}: Props) {
  const goOutside = useComingBack(onReturn)
  const open = ({formLink = ''}: ChildForm) => {
    Analytics.logEvent('touch_wfChildDashboard_openForm')
    goOutside()
    Util.openURL(formLink)
  }
  const preview = (form: ChildForm) =>
    setAlert({
      title: titleOf(form),
      customView: (
        <Text style={{fontSize: 16, lineHeight: 24, color: palette.text}}>{formPreview(form, child.first_name)}</Text>
      ),
      cancel: {text: 'Done Previewing', color: 'gray'},
      confirm: {text: 'Open Form ✍️', onPress: () => open(form)},
    })
  return (
    <InfoCard title="Forms" wait={forms} placeholder={[1, 2, 3].map(n => <PaperShape key={n} />)}>
      {forms.value?.length ? (
        <PaperList papers={forms.value} plural="forms" titleOf={titleOf} onPreview={preview} onOpen={open} />
      ) : (
        <Nothing text="✓ You're all caught up" />
      )}
    </InfoCard>
  )
}
