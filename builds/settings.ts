import {creatorLetters} from './creatorLetters.ts'

/** Identity and settings of a build. All URLs, ids and keys of the deployment are defined here. */
export type Build = typeof platform

/** Settings of a hosted project. */
type HostedProject = {
  apiKey: string
  appId: string
  authDomain: string
  databaseURL: string
  storageBucket: string
}

type StoreLinks = {android: string; ios: string}
type GoogleForm = {id: string; fieldIDs: string[]}

const exampleForm = (id: string, fields: number): GoogleForm => ({
  id,
  fieldIDs: Array.from({length: fields}, (_, n) => String(1000001 + n)),
})

const exampleLinks = (name: string): StoreLinks => ({
  android: `https://play.example.org/${name}`,
  ios: `https://apps.example.org/${name}`,
})

/** User ids of the platform's staff. The local backend's demo accounts for staff have the first ones. */
const superAdminUserIDs = Array.from({length: 11}, (_, n) => `staff${String(n + 1).padStart(2, '0')}`.padEnd(28, '0'))

const [firstStaffID = '', secondStaffID = ''] = superAdminUserIDs

/** The build of the platform itself. The other builds override what differs. */
export const platform = {
  // Identity. Most of these values differ in each build.

  /** Name of the build's folder. It also enables features of single builds: see `src/core/buildFlags.ts`. */
  slug: 'vantilo',
  name: 'Vantilo',
  version: '1.0.0',
  /** Number of the latest update within this version. */
  publishedVersion: 1,
  /** The stores require a higher number for every upload. */
  androidBuild: 1,
  iosBuild: 1,
  bundleID: 'org.example.vantilo',
  primaryColor: '#5b59d6' as string | undefined,
  /** The only app of a standalone build, or "VANTILO" if users choose among many apps. */
  databaseAppID: 'VANTILO',
  /** Set it to false if the welcome screen's background picture already contains the app's name. */
  showsWelcomeTitle: true,
  /** The edition whose apps this build shows. */
  metaAppID: undefined as string | undefined,
  /** Project id for push tokens on phones. Without it, phones get no push messages and don't ask for permission. */
  pushProjectID: undefined as string | undefined,
  /** Name of Firebase's configuration file in the build's folder. Android needs it for push messages. */
  googleServicesFile: undefined as string | undefined,
  /** URL that phones check for updates between store releases. Without it, they don't check. */
  updatesURL: undefined as string | undefined,
  /** Shown on the welcome screen of builds with a brand of their own. */
  shortWebAddress: 'vantilo.example.org',
  /** This build's pages in the stores, where users get updates. */
  appStoreLinks: exampleLinks('vantilo'),
  /** Page about the company behind the app. */
  productPageURL: 'https://www.example.org',

  // Required for a hosted backend: replace these values, or features that users rely on fail. Don't override `backend`,
  // `creatorLetters` and the ids of the staff in a `build.ts`: the access rules and the API read them only here.

  backend: {
    projectId: 'vantilo-local',
    /** The production project. With any other `projectId`, the build is a development build. */
    productionProjectId: 'brevantmain',
    /** Null selects the local backend that `npm start` runs beside the app. */
    hosted: null as HostedProject | null,
    /**
     * URL of the local backend for phone simulators and for pages of the development server. Pages that the backend
     * serves itself use their own origin.
     */
    localURL: 'http://127.0.0.1:8090',
    productionAPI: 'https://api.example.org',
    developmentAPI: 'https://api-development.example.org',
    /** Whether the API supports `Idempotency-Key`. If it doesn't, requests aren't retried automatically. */
    supportsIdempotencyKeys: true,
  },
  /** The platform's staff, who may view and change every app. The access rules contain their ids, too. */
  superAdminUserIDs,
  /** The staff member who answers creators' questions and is the sender of the automated messages to new creators. */
  helpContactUserID: {production: firstStaffID, development: secondStaffID},
  /**
   * Names of the two help contacts, as chats show them. `first` belongs to `helpContactUserID`, `second` to the third
   * id in `superAdminUserIDs`.
   */
  helpContactNames: {
    first: {firstName: 'Jorek', lastName: 'Dulmer'},
    second: {firstName: 'Tovian', lastName: 'Pelgrin'},
  },
  /** The automated messages to new creators. */
  creatorLetters,
  /** The demo account, which the reviewers of the app stores share. It can't be edited in the member list. */
  demoAccountUserID: {
    production: 'demoaccount'.padEnd(28, '0'),
    development: 'demoaccount'.padEnd(28, '0'),
  },
  demoAccountEmail: 'demo@example.org',
  /** The web app. Invitations and shared links point to it. */
  webURL: 'https://app.example.org',
  /** Web apps of the platform (`vantilo`), and of the editions for Montessori schools, other schools and campuses. */
  editionSites: {
    vantilo: 'https://app.example.org',
    lindenleaf: 'https://lindenleaf.example.org',
    rirurivi12: 'https://k12.example.org',
    fallowmere: 'https://campus.example.org',
  },
  vantiloAppStoreLinks: exampleLinks('vantilo'),
  supportEmail: 'support@example.org',
  supportPhoneNumber: '555-0199',
  /** Sender of the invitation e-mails. */
  notificationSender: 'notifications@example.org',
  /** The school service's website, and the base URL of its schools' pictures, which ends in a slash. */
  wrenfieldURL: 'https://wrenfield.example.org',
  wrenfieldPicturesURL: 'https://pictures.wrenfield.example.org/',
  /** Video that shows admins how to invite the platform's account to their school in the school service. */
  wrenfieldInvitationVideoURL: 'https://www.example.org/videos/wrenfield',
  /** Page where families of a connected school reset their password. */
  wrenfieldPasswordResetURL: 'https://wrenfield.example.org/password',
  privacyPolicyURL: 'https://www.example.org/privacy',
  termsOfServiceURL: 'https://www.example.org/terms',
  /** Key for reading public spreadsheets and calendars. */
  googleAPIKey: 'example-key-of-the-hosted-google-project',
  /**
   * Encrypts passwords for the school service. The private key of this example is part of the demo data, so a hosted
   * build needs a key pair of its own.
   */
  rsaEncryptionPublicKey: [
    '-----BEGIN PUBLIC KEY-----',
    'MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEArp8SFecnO9mV6/PloKvf',
    '6dlrYHi1YloomCj1TGMpL5DvXJDaq2fW7J2ZSxWbThMTSWZMDIOhR2JTc7fX+Gw7',
    '4n4YEgryaZlwqmrxhl7I7cdLmI0g2r+M3iJ4PvM8JhOGNmuzsI02B2HyfuicdWE6',
    'NcdSfpEeDVIlm4s8IZBm3w7wLKjV6Uf3mMs3b6roqXAiJEWodWNIVeSUrNSt8O33',
    'uN/TBKoNJ7bhti3vTwEkVZanaOPgzfDadqGzf5fT2UpG54gw04dOjeC684hynjsr',
    'tTJj4sMeDspeAoSjNp6jaD7g8bLbGj22seVcmk60t/TYhRMB4CdpouWJftXA9eFJ',
    'KwIDAQAB',
    '-----END PUBLIC KEY-----',
  ].join('\n'),
  /** For the payment processor's embedded components. No screen shows these, so this key isn't used. */
  stripePublishableKey: {production: 'pk_live_example', development: 'pk_test_example'},
  /**
   * The Google Forms that receive the answers of the built-in forms, by the `navName` of the form's screen. All builds
   * use the last three.
   */
  dynamicForms: {
    AdminPushNotification: exampleForm('example-push-form', 5),
    COVIDTestAppointment: exampleForm('example-test-form', 5),
    StudentAccessOfficeSignIn: exampleForm('example-office-form', 5),
    WeekendOffCampus: exampleForm('example-off-campus-form', 9),
    AlderwickForum: exampleForm('example-alderwick-forum', 5),
    MarlowFallsForum: exampleForm('example-marlow-falls-forum', 5),
    FallowmereForum: exampleForm('example-fallowmere-forum', 5),
    BrevantForum: exampleForm('example-brevant-forum', 5),
    SuggestionBox: exampleForm('example-suggestions-form', 7),
    RequestCustomPortal: exampleForm('example-custom-screen-form', 7),
    DeleteVantiloAccount: exampleForm('example-account-deletion-form', 8),
  } as Record<string, GoogleForm>,

  // Third-party services, the same for all builds.

  googleSheetsURL: 'https://sheets.googleapis.com/v4/spreadsheets',
  googleCalendarURL: 'https://www.googleapis.com/calendar/v3/calendars',
  /** Receives large uploads from phones, which bypass the Firebase client. */
  fileStoreURL: 'https://firebasestorage.googleapis.com',
  googleFormsURL: 'https://docs.google.com/forms/d/e',
  /** Web pages of Google Sheets and Google Calendar, as opposed to their APIs. */
  googleSheetPageURL: 'https://docs.google.com/spreadsheets/d',
  googleCalendarPageURL: 'https://calendar.google.com/calendar/u/0/embed',
  /** Viewers for documents that a phone can't display. The second one is for screens of the old type `webStatic`. */
  documentViewerURL: 'https://docs.google.com/viewerng/viewer',
  olderDocumentViewerURL: 'https://docs.google.com/gview',
  /** Search pages that open when users look for a link, or for the link of a picture or video. */
  webSearchURL: 'https://www.google.com/webhp?igu=1',
  imageSearchURL: 'https://www.google.com/imghp?igu=1',
  /** Pages that play a single video, by its id. Vimeo requires a key parameter, but ignores it for public videos. */
  youTubePlayerURL: 'https://www.youtube.com/embed',
  vimeoPlayerURL: 'https://player.vimeo.com/video',
  vimeoKey: '0000000000',
  /** The payment processor's pages for sellers. */
  stripePricingURL: 'https://stripe.com/pricing',
  stripeDashboardURL: 'https://dashboard.stripe.com',
  /** Placeholders in newly added pictures and videos. */
  exampleMedia: {
    image: 'https://picsum.photos/500?grayscale',
    video: 'https://interactive-examples.mdn.mozilla.net/media/cc0-videos/flower.mp4',
    youTube: 'https://www.youtube.com/watch?v=jNQXAC9IVRw',
    vimeo: 'https://vimeo.com/76979871',
  },
  /** Other platforms, recommended to people who want to make a game. */
  gameTools: {
    GameSalad: 'https://gamesalad.example.org',
    GameMaker: 'https://gamemaker.example.org',
    Stencyl: 'https://stencyl.example.org',
    Unity: 'https://unity.example.org/plus',
    'Unreal Engine': 'https://unreal-engine.example.org',
  },

  // Optional: analytics, session recording and logs. Without these values, nothing is recorded.

  /** Receives events and user properties. Nothing is sent without a key. */
  analyticsURL: 'https://analytics.example.org/2/httpapi',
  amplitudeAPIKey: {production: '', development: ''},
  /** Shows the activity of one member to staff. The member's id is appended. */
  analyticsMemberURL: 'https://analytics.example.org/members',
  /** Example of a public link to an app's analytics dashboard. */
  exampleDashboardURL: 'https://analytics.example.org/share/DASHBOARD',
  /** Records the sessions of people who have made an app, only in the platform's own build. */
  smartlookProjectKey: '',
  /** Receives the answers that people give while they create an app. */
  appCreationLogForm: exampleForm('example-app-creation-form', 10),

  // Optional: help pages. Their buttons always exist, so point them to pages of your own.

  /** Form for creators who want their app in the app stores. `fields` maps known answers to the form's parameters. */
  appStoreForm: {
    url: 'https://forms.example.org/app-stores',
    fields: {name: 'name', description: 'description', email: 'email', phoneNumber: 'phone'},
  },
  /** Base URL of the pages for the steps of the creators' tutorial. */
  tutorialPagesURL: 'https://help.example.org/tutorial',
  /** Tutorials in the help app, for people who create their first app. */
  tutorialsURL: 'https://app.example.org/?app=help&screen=tutorials',
  /** Help that opens over a screen while its content is edited. */
  screenEditingHelpURL: 'https://help.example.org/editing-screens',
  helpVideos: {
    defaultHomeScreens: 'https://www.example.org/videos/home-screens',
    allScreens: 'https://www.example.org/videos/screens',
    notificationGroups: 'https://www.example.org/videos/groups',
    bannerMessage: 'https://www.example.org/videos/banner',
    appDesign: 'https://www.example.org/videos/design',
    sendingNotifications: 'https://www.example.org/videos/notifications',
  },
  /** Explains where to find the id of a calendar. */
  googleCalendarHelpURL: 'https://www.example.org/help/google-calendar-id',
  /** Explains text messages and automated calls. */
  textsAndCallsHelpURL: 'https://help.example.org/texts-and-calls',
  /** Explains to payers how to add a card or a bank account. */
  paymentMethodHelpURL: 'https://help.example.org/payment-methods',
  /** Guides for setting up payments, and about fees. Schools connected with Wrenfield have a guide of their own. */
  paymentsGuides: {
    setup: 'https://help.example.org/payments',
    schoolSetup: 'https://schools.example.org/payments',
    fees: 'https://help.example.org/payment-fees',
    overviewVideo: 'https://www.example.org/videos/payments',
  },
  /** Learning material in the admin menu. */
  adminHelpVideoURL: 'https://www.example.org/videos/superpowers',
  schoolTutorials: {title: 'Tutorials', url: 'https://schools.example.org/tutorials'},
  perksURL: {schools: 'https://schools.example.org/perks', others: 'https://www.example.org/perks'},
  /** Page where schools schedule a call. */
  schedulingURL: 'https://calls.example.org/support',
  /** Help for people who create an app. */
  appCreationVideoURL: 'https://www.example.org/making-an-app',
  vantiloChangelogURL: 'https://app.example.org/?app=changelog&embedded=true',
  vantiloNewsletterURL: 'https://www.example.org/newsletter',
  /** Shown by web page screens that have no URL. */
  missingPageURL: 'https://app.example.org/?app=help&embedded=true',
  /** Pages for the staff who manage releases. */
  releases: {
    pipelineURL: 'https://github.com/example/forgemill/actions',
    buildServiceName: 'Expo',
    buildServiceURL: 'https://expo.dev',
    googlePlayURL: 'https://play.google.com/console/developers',
    appStoreURL: 'https://appstoreconnect.apple.com/apps',
  },

  // Optional: the directory, and defaults for new apps.

  /** The first apps in the directory, in this order. */
  suggestedApps: ['MapleHollowSchool', 'OtterCreekElementary'],
  /** Replaces `suggestedApps` for members of the app `of`. The first match applies. */
  suggestedToMembers: [
    {of: 'RiverbendRowing', apps: ['OldMillPlayers', 'FernwoodVillage']},
    {of: 'MapleHollowSchool', apps: ['OtterCreekElementary', 'FallowmereCollege']},
  ],
  /** City in the example of an app's description, which people see when they make an app. */
  sampleCity: 'Marlow Falls, Vermont',
  /** Spreadsheet of a new data feed, until an admin selects another one. */
  exampleGoogleSheetID: 'example-sheet',
  /** Apps whose new members get no welcome e-mail. */
  appIDsToRemoveVantiloEmailBranding: ['app-without-branding'],
  /**
   * URLs that begin with this one may end in ".pdf", but they are web pages that display the document. So they aren't
   * opened in the document viewer.
   */
  documentPagesURL: 'https://documents.example.org/viewer',
  /** Pages of this domain don't work inside the app, so messages open them in the browser. */
  signUpSheetDomain: 'sign-up-sheets.example.org',

  // For single editions or organisations, and for builds that show or link to the apps of these.

  /** Guide for parents, in the edition for Montessori schools ("lindenleaf"). */
  parentSetupGuideURL: 'https://lindenleaf.example.org/parents',
  lindenleafAppStoreLinks: exampleLinks('lindenleaf'),
  rirurivi12AppStoreLinks: exampleLinks('k12'),
  /** `davevarAzarer` is the build for campuses. */
  davevarAzarerAppStoreLinks: exampleLinks('campus'),
  formRequestLindenleafApp: 'https://lindenleaf.example.org/request',
  formRequestK12App: 'https://k12.example.org/request',
  lindenleafExplainerVideoURL: 'https://lindenleaf.example.org/video',
  /** The first apps in the directory of the build for Montessori schools, under "Resources". */
  lindenleafResources: ['MontessoriAtHome'],
  /** The edition of an organisation that runs several schools. */
  schoolGroup: {slug: 'school-group', resources: ['MapleHollowSchool']},
  /** In the build `ridgecombe`, the button for joining another app says "Join" and this name. */
  ridgecombeProgramName: 'Ridgecombe',
  ridgecombeEmail: 'passes@ridgecombe.example.org',
  ridgecombePassSalesURL: 'https://ridgecombe.example.org/passes',
  /** Maps the id of each campus's app to the id of the campus's edition. */
  davevarAzarerApps: {
    FallowmereCollege: 'fallowmere',
    ...Object.fromEntries(Array.from({length: 21}, (_, n) => [`campus-app-${n + 2}`, `campus-${n + 2}`])),
  } as Record<string, string>,
  /** Health authority and contact in the forms of a campus. */
  campusHealth: {
    email: 'health@example.org',
    authority: 'Department of Health',
    guidelineURL: 'https://health.example.org/guidelines.pdf',
  },
  /** Page where skiers buy the pass for all partner resorts. */
  passPurchaseURL: 'https://ridgecombe.example.org/join',
  covid19ApprovedSheetID: 'example-approved-sheet',
  covid19VaccinationsSheetID: 'example-vaccinations-sheet',
  foodSheetID: 'example-food-sheet',
  foodHoursSheetID: 'example-food-hours-sheet',
  resortSpreadsheetID: 'example-resort-sheet',
  statsSpreadsheetID: 'example-stats-sheet',
  /** The Google Forms that receive the answers from the campus and ski screens. */
  staticGoogleForms: {
    'covid-19': exampleForm('example-covid-form', 7),
    'room check-in': exampleForm('example-room-form', 4),
    ridgecombeCheckIn: exampleForm('example-checkin-form', 8),
    /** The climbs of skiers, with their vertical distance. */
    ridgecombeVertLog: exampleForm('example-vert-form', 12),
  } as Record<string, GoogleForm>,
  /**
   * In this app only, members can show a QR code. It opens a Google Form in which others rate them. Their account type,
   * first and last name are already filled in there.
   */
  evaluationCard: {appID: 'example-evaluation-app', form: exampleForm('example-evaluation-form', 3)},
  /**
   * Secret that is submitted with the form `AdminPushNotification`. The server behind that form refuses messages
   * without it, so the form is offered only if the secret is set.
   */
  adminPushFormKey: undefined as string | undefined,
}
