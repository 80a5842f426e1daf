import {ScrollView, StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Checkbox} from '#/ui/Checkbox'
import {Multiselect} from '#/ui/Multiselect'
import {Text} from '#/ui/Text'
import {withBold} from '#/ui/withBold'
import type {Audience, Limits} from './audience'
import {ExpandSectionButton} from './ExpandSectionButton'
import type {Draft, EditedNotification} from './notification'
import type {Recipients} from './useRecipients'

type Props = {
  draft: Draft
  onChangeDraft: (fields: Partial<Draft>) => void
  onChangeNotification: (fields: Partial<EditedNotification>) => void
  recipients: Recipients
}

const statusTexts = {current: 'all current members', invited: 'all invited members', all: 'everyone'}

const statuses: {key: Audience['invitationStatus']; text: string}[] = [
  {key: 'all', text: 'All current & invited members'},
  {key: 'current', text: 'Only current members (who joined this app)'},
  {key: 'invited', text: "Only invited members (who haven't yet joined)"},
]

/** Limits the recipients by account type, group and invitation status. */
export function RecipientFields({
  draft: {limits: draftLimits, open},
  onChangeDraft,
  onChangeNotification,
  recipients,
}: Props) {
  // `draftLimits` are the limits as the sender has set them. `limits` also includes those that apply by default.
  const {
    choices,
    hasInvitations,
    audience,
    effectiveLimits: limits,
    isLoaded,
    count,
    hasNamedUsers,
    sentence,
  } = recipients
  const {invitationStatus} = audience

  if (!open.recipients && !choices?.isRestricted) {
    return (
      <>
        <Text>Your message will send to {statusTexts[invitationStatus]}</Text>
        <ExpandSectionButton
          text="Limit Recipients"
          onPress={() => onChangeDraft({open: {...open, recipients: true}})}
        />
      </>
    )
  }

  const updateAudience = (fields: Partial<Audience>) => onChangeNotification({audience: {...audience, ...fields}})
  const limitNames = [limits.accountTypes && 'account types', limits.groups && 'groups'].filter(Boolean).join(' and ')
  const renderLimit = (kind: keyof Limits) => (
    <Limit
      kind={kind}
      recipients={recipients}
      onEnable={isOn => onChangeDraft({limits: {...draftLimits, [kind]: isOn}})}
      onToggle={(key, isSelected) => {
        const others = audience[kind].filter(selected => selected !== key)
        updateAudience({[kind]: isSelected ? [...others, key] : others})
      }}
    />
  )
  return (
    <>
      <Text style={styles.summary}>
        {hasNamedUsers
          ? `Your message will only send to ${sentence}`
          : limitNames
            ? `Your message will only send to ${invitationStatus === 'invited' ? 'invited ' : ''}users in the selected ${limitNames}`
            : `Your message will send to ${statusTexts[invitationStatus]}. Select an option below to limit the audience`}
        {isLoaded && count.all < 1 ? ' (no one)' : ''}.
      </Text>
      {renderLimit('accountTypes')}
      {renderLimit('groups')}
      {/* Also shown if a scheduled message has this limit and no invitations are left, so that it can be disabled. */}
      {hasInvitations || limits.invitationStatus ? (
        <>
          <Checkbox
            text={`Limit by invitation status${limits.invitationStatus ? ':' : ''}`}
            checked={limits.invitationStatus}
            onChange={isOn => {
              updateAudience({invitationStatus: 'all'})
              onChangeDraft({limits: {...draftLimits, invitationStatus: isOn}})
            }}
          />
          {limits.invitationStatus ? (
            <View style={styles.options}>
              <Multiselect
                radio
                items={statuses.map(status => ({...status, value: status.key === invitationStatus}))}
                onToggle={key => updateAudience({invitationStatus: key as Audience['invitationStatus']})}
              />
            </View>
          ) : null}
        </>
      ) : null}
    </>
  )
}

type LimitProps = {
  kind: keyof Limits
  recipients: Recipients
  onEnable: (isOn: boolean) => void
  onToggle: (key: string, isSelected: boolean) => void
}

const limitTexts = {
  accountTypes: {label: 'Account types:', off: 'Limit to specific account types', on: 'account types'},
  groups: {label: 'Groups:', off: 'Limit to specific groups', on: 'groups'},
}

/**
 * Limits the recipients by account type or by group. Senders who must always select some (`isRestricted`) can't disable
 * the limit.
 */
function Limit({kind, recipients: {choices, audience, effectiveLimits: limits}, onEnable, onToggle}: LimitProps) {
  const {label, off, on} = limitTexts[kind]
  const options = choices?.[kind].map(({key, text}) => ({key, text, value: audience[kind].includes(key)}))
  const hasForbiddenOptions = kind === 'groups' ? choices?.appHasGroups : choices?.isRestricted
  return (
    <>
      {choices?.isRestricted ? (
        <Text style={styles.label}>{label}</Text>
      ) : (
        <Checkbox
          text={limits[kind] ? withBold(`Limit to these *${on}*:`) : off}
          checked={limits[kind]}
          onChange={onEnable}
        />
      )}
      {limits[kind] && options ? (
        <ScrollView style={styles.options} nestedScrollEnabled>
          <Multiselect items={options} onToggle={onToggle} />
          {options.length === 0 ? (
            <Text style={{fontStyle: 'italic'}}>
              {`(There are no ${on}${hasForbiddenOptions ? " that you're allowed to send to" : ''})`}
            </Text>
          ) : null}
        </ScrollView>
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({
  summary: {marginBottom: 8},
  label: {marginTop: 8, fontWeight: 'bold'},
  options: {flexGrow: 0, maxHeight: 0.5 * Glob.get('dimensions').height, marginLeft: 20, marginBottom: 8},
})
