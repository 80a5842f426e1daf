/*
 * Renders the questions about a new app as controlled inputs. The answers live in the parent: each
 * edit goes up through `onChange` as a partial `NewApp` and comes back in `app`, from which the
 * colors, placeholders and readiness are derived again. The rules for a complete app and a long
 * enough description come from `newApp`, so the form and its feedback agree on them.
 */
import {StyleSheet, View} from 'react-native'
import type {CommunityType} from '#/core/communityTypes'
import {pluralize} from '#/core/text'
import {Glob} from '#/services/Glob'
import {Button} from '#/ui/Button'
import {Checkbox} from '#/ui/Checkbox'
import {FieldHeading} from '#/ui/FieldHeading'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {asTextOnWhite, blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'
import {withBold} from '#/ui/withBold'
import {AccountTypeChoice} from './AccountTypeChoice'
import {communityWord, countWords, isComplete, isTooShort, type NewApp, sampleDescription, sampleDomain} from './newApp'

type Props = {
  type: CommunityType
  /**
   * Holds a value even for questions that aren't shown: `emptyApp` fills those with `didNotAsk`.
   */
  app: NewApp
  /**
   * When this is false, `app.source` must already be filled, because `isComplete` rejects an empty
   * source and the user would have no field to enter one.
   */
  asksForSource: boolean
  /**
   * Gets only the changed fields, so the receiver has to merge them into the previous answers.
   */
  onChange: (fields: Partial<NewApp>) => void
  onSubmit: () => void
}

/**
 * Decides whether the website and branding questions appear. `emptyApp` has to get the same value,
 * or branding could stay null without a question to answer it.
 */
const isPlatform = Glob.get('appIsVantilo')

/** The questions about a new app. */
export function NewAppForm({type, app, asksForSource, onChange, onSubmit}: Props) {
  const {name, description} = app
  const communityName = communityWord(type)
  // The color is optional, and clearing its field leaves an empty string. The primary color then
  // stands in, as it does in `requestFor`.
  const color = app.color || Glob.get('primaryColor')
  // Headings take the chosen color as it is if white is the readable color on it. Any other color,
  // such as a pale yellow, first goes through `asTextOnWhite`.
  const headerColor = blackOrWhiteOn(color) === 'white' ? color : asTextOnWhite(color)
  const isReady = isComplete(app)

  return (
    <>
      <InputBox
        header={`What's the name of your ${communityName}?`}
        headerColorOverride={headerColor}
        placeholder={type.example}
        autoCapitalize="words"
        value={name}
        onChangeText={text => onChange({name: text})}
      />
      <InputBox
        header="Describe your app"
        headerColorOverride={headerColor}
        description="Write as much detail as possible. Vantilo AI will use this description to make your app's first screens."
        placeholder={sampleDescription(name, type)}
        multiline
        minHeight={100}
        isInvalid={description !== '' && isTooShort(description)}
        value={description}
        onChangeText={text => onChange({description: text})}
      />
      {description ? <DescriptionFeedback description={description} /> : null}
      <InputBox
        colorPicker
        header="Pick the main color for your app"
        headerColorOverride={headerColor}
        description="Don't worry; you can always change this later."
        placeholder="Optional"
        value={app.color}
        onChangeText={text => onChange({color: text})}
      />
      <AccountTypeChoice
        type={type}
        color={color}
        headerColor={headerColor}
        selected={app.accountTypes}
        onChange={accountTypes => onChange({accountTypes})}
      />

      {isPlatform ? (
        <InputBox
          header={`What's the website of your ${communityName}?`}
          headerColorOverride={headerColor}
          description="(Optional)"
          placeholder={`www.${sampleDomain(name, type)}`}
          keyboardType="url"
          value={app.website}
          onChangeText={website => onChange({website})}
        />
      ) : null}
      {asksForSource ? (
        <InputBox
          header="How'd you discover Vantilo?"
          headerColorOverride={headerColor}
          placeholder="Required"
          value={app.source}
          onChangeText={source => onChange({source})}
        />
      ) : null}
      {isPlatform ? (
        <View role="radiogroup" aria-label={brandingQuestion} style={styles.branding}>
          <FieldHeading text={brandingQuestion} style={{color: headerColor}} />
          {brandingAnswers.map(({key, text}) => (
            <Checkbox
              key={key}
              radio
              iconColor={headerColor}
              checked={app.branding === key}
              onChange={() => onChange({branding: key})}
              text={withBold(text)}
            />
          ))}
        </View>
      ) : null}

      <Button text="Build it!" color={color} isIncomplete={!isReady} style={styles.build} onPress={onSubmit} />
    </>
  )
}

const brandingQuestion = 'Does your app need to have custom branding?'
/**
 * The keys are the values stored in `app.branding`, and `as const` keeps them as literal types so
 * that `onChange` accepts them. Until the user answers, branding is null and neither option is
 * checked.
 */
const brandingAnswers = [
  {key: 'yes', text: '*Yes*, my app & logo need to be listed on the iOS & Android app stores'},
  {
    key: 'no',
    text: "*No*, my app doesn't need to have its own app store listing as long as it solves my problem",
  },
] as const

/**
 * Rendered only for a description that isn't empty, so an untouched field shows no warning. Even a
 * description of nothing but spaces counts as one word.
 */
function DescriptionFeedback({description}: {description: string}) {
  const words = countWords(description)
  if (isTooShort(description)) {
    return <Text style={{color: '#F03738'}}>{pluralize(words, 'word')} (please write more)</Text>
  }
  // From 10 to 29 words the user is encouraged to go on, and from 30 words the description is
  // praised. The testers' description also gets here, with its single word.
  return (
    <Text style={{color: asTextOnWhite(palette.green)}}>
      {words < 30 ? 'The more you write, the better your app will be.' : 'Nice description 👍 Keep going if you want!'}
    </Text>
  )
}

const styles = StyleSheet.create({
  branding: {marginTop: 20},
  build: {marginTop: 40},
})
