import {StyleSheet} from 'react-native'
import {SectionHeading} from '#/ui/SectionHeading'
import {Text} from '#/ui/Text'
import {build} from '#build/build'
import {PageLink} from './PageLink'

const {pipelineURL, buildServiceName, buildServiceURL, googlePlayURL, appStoreURL} = build.releases

/** Steps that staff have to do by hand before an app can be submitted to a store. */
export const SubmitSteps = () => (
  <>
    <SectionHeading>📋 Steps to Submit an App</SectionHeading>
    <Text style={styles.step}>
      <Text style={styles.number}>1.</Text> In apps.json, increment version, androidBuild, & iosBuild. Commit those
      changes to main.
    </Text>
    <Text style={styles.step}>
      <Text style={styles.number}>2.</Text> In <PageLink text={buildServiceName} link={buildServiceURL} />, check if iOS
      credentials are valid. Run `buildios [app_id]` locally if not.
    </Text>
    <Text style={styles.step}>
      <Text style={styles.number}>3.</Text> In <PageLink text="Google Play" link={googlePlayURL} />, confirm all App
      Content tasks are complete (Health Declaration, Photos, etc.)
    </Text>
    <Text style={styles.step}>
      <Text style={styles.number}>4.</Text> In the <PageLink text="App Store" link={appStoreURL} />, create a new
      version (e.g. 20.0.0). In App Information, confirm Age Ratings is complete
    </Text>
    <Text style={styles.step}>
      <Text style={styles.number}>5.</Text> Here in Forgemill Terminal, run `submit [app_id]`. Then monitor progress in{' '}
      <PageLink text="GitHub Actions" link={pipelineURL} />.
    </Text>
  </>
)

const styles = StyleSheet.create({step: {marginTop: 8}, number: {fontWeight: 'bold'}})
