import {isDesktop} from '#/device/isDesktop'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {save} from '#/ui/save'
import {build} from '#build/build'
import {glyph, type MenuRow, type MenuSection} from './sections'

type Viewer = {
  /** Whether the app belongs to one of the editions for schools. */
  isSchool: boolean
  isCreator: boolean
  /** Whether the user is one of the platform's staff. */
  isSuperAdmin: boolean
}

/**
 * Schools get a website with tutorials. All other apps have a tutorial inside the app. It shows creators which steps
 * they have done.
 *
 * `setTutorialToCurrentTask` is called when the user lets the tutorial guide them to a task. The menu then marks the
 * row for this task.
 */
export function helpSection({isSchool, isCreator}: Viewer, setTutorialToCurrentTask: () => void): MenuSection {
  const icon = glyph('Feather', 'book-open')
  const tutorial: MenuRow = isSchool
    ? {text: 'Tutorials', icon, screen: 'webNav', params: build.schoolTutorials}
    : {
        text: isCreator ? 'Tutorial' : 'Tutorials',
        icon,
        screen: 'tutorial',
        params: {hideProgress: !isCreator, setTutorialToCurrentTask},
      }
  const support: MenuRow = {
    text: 'Contact support',
    icon: glyph('Feather', 'life-buoy'),
    screen: 'help',
    params: {isSchool},
  }
  return {title: 'Help', rows: [tutorial, support]}
}

async function openOnComputer() {
  const edition = await save(Database.fetchPrimaryMetaApp(), {
    errorMessage: "We couldn't look that up. Please try again.",
  })
  if (!edition) return
  const url = edition.webLink
  if (!url) return Util.alert('No web version', 'Sorry, no web version available.')
  Util.alert(
    'Manage from your computer',
    "Open the web version of your app in your phone's browser. Then, copy the page link and send it to your computer so you can edit your app from there. Make sure to bookmark the page for easy access!",
    [
      {text: 'Cancel'},
      {
        text: 'Open in Browser',
        onPress: () => {
          Analytics.logEvent('touch_admin_openInBrowser', {url})
          Util.openURL(url)
        },
      },
    ],
  )
}

export function moreSection({isSchool, isSuperAdmin}: Viewer, turnOffAdminPrivileges?: () => void): MenuSection {
  const page = (text: string, icon: MenuRow['icon'], title: string, url: string): MenuRow => ({
    text,
    icon,
    screen: 'webNav',
    params: {title, url},
  })
  const rows: MenuRow[] = [
    {
      text: 'View app as member',
      icon: glyph('Feather', 'eye'),
      screen: 'viewAsMember',
      params: {turnOffAdminPrivileges},
    },
    ...(isDesktop
      ? []
      : [{text: 'Open app on your computer', icon: glyph('Feather', 'monitor'), onPress: () => void openOnComputer()}]),
    page(
      'Vantilo perks & plugins',
      glyph('Feather', 'gift'),
      'Perks & Plugins',
      isSchool ? build.perksURL.schools : build.perksURL.others,
    ),
    page('Vantilo monthly newsletter', glyph('Feather', 'mail'), 'Newsletter', Glob.get('vantiloNewsletterURL')),
    page(
      `Product updates (this app has update #${build.publishedVersion})`,
      glyph('Feather', 'refresh-cw'),
      'Update History',
      Glob.get('vantiloChangelogURL'),
    ),
  ]
  if (isSuperAdmin) rows.push({text: 'Super admin zone', icon: glyph('Feather', 'zap'), screen: 'superAdminDashboard'})
  return {title: 'More', rows}
}
