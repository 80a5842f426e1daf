/*
 * Lets the user choose when recurring billing starts and ends, in a section that can be folded
 * away. Both dates, and whether the section is open, belong to the composer, so folding the
 * section only hides the controls. Each date has two options, one for no date and one for a chosen
 * date, and a date picker appears once there is a date. The pickers and options write through the
 * composer's setters, and the new draft decides what is shown next.
 */
import type {ReactNode} from 'react'
import {StyleSheet, View} from 'react-native'
import {PaymentNotice} from '#/money/PaymentNotice'
import {DatePicker} from '#/ui/DatePicker'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {asTextOnWhite, blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'
import {composerAccent} from './accent'
import {Section} from './Section'
import type {Composer} from './useComposer'

/** Start and end date of the recurring items. */
export function SubscriptionSettings({composer}: {composer: Composer}) {
  const {draft, areSettingsOpen, toggleSettings, setStart, setEnd} = composer
  // A missing start means immediate billing, and a missing end means that billing goes on. The two
  // options of each choice test the same value in opposite ways, so exactly one is selected.
  // Pressing the date option again keeps a date that is already set, because the setter runs only
  // if there is none.
  const {start, end} = draft
  // Taken anew at each render. It is the first date that a start may have, the default for a new
  // start, and the lower limit for the end if billing starts at once. A new end is a copy of the
  // start: with a start five days from now, "End on Date" first gives that same day, and the
  // picker allows it and later days.
  const now = new Date()
  return (
    <Section
      title="Subscription Settings"
      action={
        <Touchable
          hitSlop={10}
          accessibilityLabel="Subscription Settings"
          aria-expanded={areSettingsOpen}
          onPress={toggleSettings}
        >
          <Icon
            set="MaterialIcons"
            name={areSettingsOpen ? 'expand-less' : 'expand-more'}
            size={28}
            color={palette.cardText}
          />
        </Touchable>
      }
    >
      {areSettingsOpen ? (
        <>
          <Text style={styles.text}>
            Configure when recurring subscription billing should start, end, and on which day of the billing cycle
            payments should occur.
          </Text>
          <Choice
            icon="calendar-today"
            title="Start Date"
            hint="Determines when billing begins and which day of each period payments will occur."
          >
            <Option icon="bolt" text="Immediate" isSelected={!start} onPress={() => setStart(null)} />
            <Option
              icon="event"
              text="Specific Date"
              isSelected={Boolean(start)}
              onPress={() => start ?? setStart(now)}
            />
          </Choice>
          {start ? (
            <View style={styles.date}>
              <DatePicker
                noVerticalMargins
                label="Start Date"
                selectedDate={start}
                onDateChange={setStart}
                validRange={{startDate: now}}
              />
            </View>
          ) : null}
          <Choice
            icon="event"
            title="End Date"
            hint="Determines when the subscription will automatically cancel, or whether it will continue indefinitely."
          >
            <Option icon="refresh" text="Ongoing" isSelected={!end} onPress={() => setEnd(null)} />
            <Option
              icon="event-busy"
              text="End on Date"
              isSelected={Boolean(end)}
              onPress={() => end ?? setEnd(new Date(start ?? now))}
            />
          </Choice>
          {end ? (
            <View style={styles.date}>
              <DatePicker
                noVerticalMargins
                label="End Date"
                selectedDate={end}
                onDateChange={setEnd}
                validRange={{startDate: start ?? now}}
              />
            </View>
          ) : null}
          {start ? (
            <PaymentNotice
              tone="amber"
              icon="info-outline"
              title="Billing Schedule Information"
              lines={[
                "Billing will begin on the selected start date and continue on the same day of each period thereafter. If that day doesn't exist in a future month (e.g., 31st in February), billing will occur on the last day of that month.",
              ]}
            />
          ) : null}
        </>
      ) : null}
    </Section>
  )
}

/**
 * The children are the options, which the parent wires up, so this frame knows nothing about
 * dates.
 */
type ChoiceProps = {icon: string; title: string; hint: string; children: ReactNode}

/**
 * The title is also the name of the radio group. Without it, a screen reader would read out
 * "Immediate" or "Ongoing" without saying which date is meant.
 */
const Choice = ({icon, title, hint, children}: ChoiceProps) => (
  <View style={styles.choice}>
    <View style={styles.head}>
      <View style={styles.badge}>
        <Icon set="MaterialIcons" name={icon} size={20} color={asTextOnWhite(composerAccent())} />
      </View>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.hint}>{hint}</Text>
      </View>
    </View>
    <View role="radiogroup" aria-label={title} style={styles.options}>
      {children}
    </View>
  </View>
)

/**
 * The option doesn't remember a press. It looks selected only after the parent has changed the
 * value behind isSelected.
 */
type OptionProps = {icon: string; text: string; isSelected: boolean; onPress: () => void}

function Option({icon, text, isSelected, onPress}: OptionProps) {
  const color = composerAccent()
  // A selected option is filled with the accent, so its icon and text need black or white.
  // Otherwise the background is white, and the icon takes a shade of the accent that is readable
  // there, while the text keeps its gray from the styles.
  const mark = isSelected ? blackOrWhiteOn(color) : asTextOnWhite(color)
  return (
    <Touchable
      accessibilityRole="radio"
      aria-checked={isSelected}
      style={[styles.option, isSelected && {borderColor: color, backgroundColor: color}]}
      onPress={onPress}
    >
      <Icon set="MaterialIcons" name={icon} size={18} color={mark} />
      <Text style={[styles.optionText, isSelected && {color: mark}]}>{text}</Text>
    </Touchable>
  )
}

/**
 * The options of a choice share the width equally. Their height is a minimum, so a text that wraps
 * makes the button taller.
 */
const styles = StyleSheet.create({
  text: {fontSize: 14, lineHeight: 20, color: palette.cardText},
  choice: {gap: 10},
  head: {flexDirection: 'row', alignItems: 'center', gap: 12},
  badge: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: palette.borderLight,
  },
  words: {flex: 1, gap: 2},
  title: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  hint: {fontSize: 13, lineHeight: 18, color: palette.cardTextMuted},
  options: {flexDirection: 'row', gap: 10},
  option: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 6,
    borderWidth: 1,
    borderColor: palette.borderStrong,
    borderRadius: 10,
    backgroundColor: 'white',
  },
  optionText: {flexShrink: 1, fontSize: 15, fontWeight: '600', color: palette.cardText},
  date: {alignItems: 'flex-end'},
})
