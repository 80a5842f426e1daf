/*
 * Keeps the less common options behind a button and, once opened, shows either the embedding
 * option of a web page or the calendar options. All values live in the draft: each field reads
 * from its content and reports a partial content through `onChange`. Only the open state and the
 * position of the last added row are kept here. Edits in the opened groups also ask for a restart
 * of the preview.
 */
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import {googleIDIn} from '#/core/google'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {HelpText} from '#/ui/HelpText'
import {InputBox} from '#/ui/InputBox'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import type {Content} from '../draft'
import type {SettingsProps} from '../settingsProps'

/** Rarely used settings of web pages and calendars. */
export function AdvancedSettings(props: SettingsProps) {
  const {draft, onChange} = props
  const [isOpen, setIsOpen] = useState(false)
  const isCalendar = draft.metadata.portalType === 'events'
  // Stands after `useState`, since hooks must run in the same order even if the portal type
  // changes between renders.
  if (!isCalendar && draft.metadata.portalType !== 'webNav') return null

  const open = () => {
    const {googleCalendarID, googleCalendarIDs} = draft.content
    // Lists the calendar of the main settings here, too, so that the user can add more calendars.
    if (isCalendar && googleCalendarID && !googleCalendarIDs?.length) {
      // Without this, "Add Calendar ID" would start a list with just the new row, and
      // `setCalendars` would then overwrite `googleCalendarID` with that row's id. No preview
      // restart is requested, as the same calendar is merely listed in a second field.
      onChange({content: {googleCalendarIDs: [googleCalendarID]}})
    }
    setIsOpen(true)
  }
  // Nothing sets the state back to closed, so the options stay open until this component is
  // unmounted.
  if (!isOpen) return <Button small outline text="Advanced" style={styles.advanced} onPress={open} />
  return isCalendar ? <Calendars {...props} /> : <Embedding {...props} />
}

/**
 * Changes how the page is opened, so the preview has to start again to reflect it.
 */
const Embedding = ({draft, onChange}: SettingsProps) => (
  <>
    <SectionHeading style={styles.heading}>Embedding</SectionHeading>
    <Checkbox
      checked={draft.content.openURLExternally}
      text="Open externally in browser"
      onChange={openURLExternally => onChange({content: {openURLExternally}}, {restartsPreview: true})}
    />
    <HelpText text="If enabled, the link will open externally in the phone's web browser rather than within the app itself. This is generally not recommended, except for pages that don't render well in the in-app browser." />
  </>
)

/**
 * Edits the list of calendars by position and always reports a whole new list. While fewer than
 * two remain, `setCalendars` also copies the first id to `googleCalendarID`: removing the first of
 * `['a', 'b']` stores `['b']` and the single id `'b'`. With two or more, the single id is left as
 * it is.
 */
function Calendars({draft, onChange}: SettingsProps) {
  // `others` holds the iCal link and the Google Sheet ID. Their fields appear only if the draft
  // already has a value for them, so a calendar without one isn't offered these sources.
  const {googleCalendarIDs, splitUpMultiDayEvents, numberOfEventsToLoad, hoursOffset, ...others} = draft.content
  // A missing list counts as empty. The edits below use `with`, `toSpliced` and spreading, which
  // return copies, so the draft's own array isn't mutated.
  const calendars = googleCalendarIDs ?? []
  // Removing a row moves the later ones up by one place, where a quick second tap would hit
  // another calendar. The remove buttons therefore go through this guard, which is given the
  // number of rows.
  const unlessRowsMoved = useLayoutShiftGuard(calendars.length)
  // Undefined until a row is added, so that no existing field takes the focus when the options are
  // opened.
  const [addedIndex, setAddedIndex] = useState<number>()
  // All edits in this group go through here, so each of them requests a preview restart, including
  // single letters. `PreviewPane` waits for a pause of 400 ms before it follows.
  const set = (content: Partial<Content>) => onChange({content}, {restartsPreview: true})
  // A single calendar is also shown in the "Google Calendar ID" field of the main settings.
  const setCalendars = (ids: string[]) =>
    set({googleCalendarIDs: ids, ...(ids.length < 2 && {googleCalendarID: ids[0] ?? ''})})

  return (
    <>
      <SectionHeading style={styles.heading}>Merge Multiple Google Calendars</SectionHeading>
      <Text style={styles.note}>
        Add multiple Google Calendar IDs to combine events from different calendars. Note: Any calendar IDs here take
        priority over the single Google Calendar ID field above.
      </Text>
      {calendars.length === 0 ? <Text style={styles.none}>No calendar IDs added yet.</Text> : null}
      {calendars.map((id, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the ids change while they are being typed
        <View key={index} style={styles.row}>
          <InputBox
            flexibleWidth
            autoFocus={index === addedIndex}
            style={styles.field}
            placeholder="Google Calendar ID"
            autoCapitalize="none"
            value={id}
            onChangeText={text => setCalendars(calendars.with(index, googleIDIn(text)))}
          />
          <Touchable
            accessibilityLabel={`Remove calendar ${index + 1}`}
            hitSlop={10}
            onPress={unlessRowsMoved(() => setCalendars(calendars.toSpliced(index, 1)))}
          >
            <Icon set="MaterialIcons" name="delete" size={24} color={Glob.get('dangerRed')} />
          </Touchable>
        </View>
      ))}
      <Button
        small
        outline
        flat
        icon="plus"
        text="Add Calendar ID"
        style={styles.add}
        onPress={() => {
          // The current length is the index that the new row will get: with two calendars, the
          // third row has index 2 and takes the focus.
          setAddedIndex(calendars.length)
          setCalendars([...calendars, ''])
        }}
      />
      <SectionHeading style={styles.heading}>Multi-Day Events</SectionHeading>
      <Checkbox
        checked={splitUpMultiDayEvents}
        text="Show multi-day events as multiple all-day events"
        onChange={isOn => set({splitUpMultiDayEvents: isOn})}
      />
      <InputBox
        flexibleWidth
        header="Number of Events to Load"
        description="By default, we load 100 events. You can specify a number between 1 and 500 if you'd like. Loading more than 100 events may slow down the screen rendering."
        keyboardType="number-pad"
        value={textOf(numberOfEventsToLoad)}
        onChangeText={text => set({numberOfEventsToLoad: text})}
      />
      <InputBox
        flexibleWidth
        header="Hours Offset"
        description={
          'This is occasionally useful for correcting timezone issues with your underlying calendar. Specify a value (such as "+1", "-3", or "-12.5") to add or subtract that number of hours for every event.'
        }
        value={textOf(hoursOffset)}
        onChangeText={text => set({hoursOffset: text})}
      />
      {others.iCalURL ? (
        <InputBox
          flexibleWidth
          header="iCal Link"
          description="If you don't have a Google Calendar ID, you can instead connect to your calendar with its iCal link"
          keyboardType="url"
          value={others.iCalURL}
          onChangeText={iCalURL => set({iCalURL})}
        />
      ) : null}
      {others.googleSheetID ? (
        <InputBox
          flexibleWidth
          header="Google Sheet ID"
          autoCapitalize="none"
          value={others.googleSheetID}
          onChangeText={text => set({googleSheetID: googleIDIn(text)})}
        />
      ) : null}
    </>
  )
}

/**
 * The draft may hold a number or the text as typed, while the input needs a string. `??` turns
 * only null and undefined into an empty field: a stored 0 is shown as "0".
 */
const textOf = (value?: number | string) => String(value ?? '')

const styles = StyleSheet.create({
  advanced: {marginTop: 30},
  heading: {marginTop: 25},
  note: {color: palette.textMuted},
  none: {marginVertical: 10, fontStyle: 'italic', color: palette.textMuted},
  row: {flexDirection: 'row', alignItems: 'center', gap: 10},
  field: {flex: 1},
  add: {marginTop: 10},
})
