import {creatorLetters} from './creatorLetters.ts'

/** What one build is and whom it talks to. Every address, id and key of the deployment has its home here. */
export type Build = typeof platform

/** A hosted project; `null` means the local backend that `npm start` runs beside the app. */
type Hosted = {
  apiKey: string
  appId: string
  authDomain: string
  databaseURL: string
  storageBucket: string
}

type Links = {android: string; ios: string}
type GoogleForm = {id: string; fieldIDs: string[]}

const exampleForm = (id: string, fields: number): GoogleForm => ({
  id,
  fieldIDs: Array.from({length: fields}, (_, n) => String(1000001 + n)),
})

const exampleLinks = (name: string): Links => ({
  android: `https://play.example.org/${name}`,
  ios: `https://apps.example.org/${name}`,
})

/** Ids of the platform's staff; the local backend's demo people of that role carry the first ones. */
const superAdminUserIDs = Array.from({length: 11}, (_, n) => `staff${String(n + 1).padStart(2, '0')}`.padEnd(28, '0'))

const [firstStaffID = '', secondStaffID = ''] = superAdminUserIDs

/** The platform edition. The other builds name what differs. */
export const platform = {
  // What the build is. Each build says this itself.

  /** Names the build's folder, and with it some habits: see `src/core/buildFlags.ts`. */
  slug: 'vantilo',
  name: 'Vantilo',
  version: '1.0.0',
  /** Counts what was sent out between two versions. */
  publishedVersion: 1,
  /** Each build that a store gets needs a higher number than the last. */
  androidBuild: 1,
  iosBuild: 1,
  bundleID: 'org.example.vantilo',
  primaryColor: '#5b59d6' as string | undefined,
  /** The one app of a standalone build; "VANTILO" where people choose among many. */
  databaseAppID: 'VANTILO',
  /** False where the picture behind the app's welcome bears its name already. */
  showsWelcomeTitle: true,
  /** The edition whose apps the build shows. */
  metaAppID: undefined as string | undefined,
  /** Where phones get the token that push messages are sent to. Without it they get none, and are asked for nothing. */
  pushProjectID: undefined as string | undefined,
  /** Firebase's file for Android, in the build's folder: its phones need that, too. */
  googleServicesFile: undefined as string | undefined,
  /** Where phones find newer code between two releases in the stores. Without it they look for none. */
  updatesURL: undefined as string | undefined,
  /** Read by people, under the welcome screen of builds with a brand of their own. */
  shortWebAddress: 'vantilo.example.org',
  /** Its own page in each store, where people get a newer version. */
  appStoreLinks: exampleLinks('vantilo'),
  /** Tells who stands behind an app. */
  productPageURL: 'https://www.example.org',

  // Required of a build with a hosted backend: until these are its own, something that people rely on goes nowhere.
  // `backend`, the staff and their letters belong to all builds: the access rules and the API read them here alone.

  backend: {
    projectId: 'vantilo-local',
    /** The project that is used in earnest: with any other one the build counts as one for development. */
    productionProjectId: 'brevantmain',
    hosted: null as Hosted | null,
    /** Where the local backend answers a phone or a reloading page; a page it serves itself asks its own address. */
    localURL: 'http://127.0.0.1:8090',
    productionAPI: 'https://api.example.org',
    developmentAPI: 'https://api-development.example.org',
    /** Whether the API knows `Idempotency-Key`. Where it doesn't, nothing is asked twice by itself. */
    knowsRepeatedRequests: true,
  },
  /** The platform's own staff, who may see and change every app. The access rules name them too. */
  superAdminUserIDs,
  /** One of the staff: answers questions about making an app, and writes the first letters to new creators. */
  helpContactUserID: {production: firstStaffID, development: secondStaffID},
  /** What chats call the help contact, and the third of the staff, who may stand in. */
  helpContactNames: {
    first: {firstName: 'Jorek', lastName: 'Dulmer'},
    second: {firstName: 'Tovian', lastName: 'Pelgrin'},
  },
  creatorLetters,
  /** An account for visitors, such as the reviewers of the stores. Nobody can edit it in the list of members. */
  demoAccountUserID: {
    production: 'demoaccount'.padEnd(28, '0'),
    development: 'demoaccount'.padEnd(28, '0'),
  },
  demoAccountEmail: 'demo@example.org',
  /** The program as a web page: invitations and shared links lead here. */
  webURL: 'https://app.example.org',
  /** The same for the apps of each edition, also from builds that name no site of their own. */
  editionSites: {
    vantilo: 'https://app.example.org',
    lindenleaf: 'https://lindenleaf.example.org',
    rirurivi12: 'https://k12.example.org',
    fallowmere: 'https://campus.example.org',
  },
  vantiloAppStoreLinks: exampleLinks('vantilo'),
  supportEmail: 'support@example.org',
  supportPhoneNumber: '555-0199',
  /** What invitations are mailed from. */
  notificationSender: 'notifications@example.org',
  /** The school service's own site, and where the pictures of its schools lie. The second one ends in a slash. */
  wrenfieldURL: 'https://wrenfield.example.org',
  wrenfieldPicturesURL: 'https://pictures.wrenfield.example.org/',
  /** Shows how a school invites the platform's account to its staff. */
  wrenfieldInvitationVideoURL: 'https://www.example.org/videos/wrenfield',
  /** Where families of a connected school get a new password. */
  wrenfieldPasswordResetURL: 'https://wrenfield.example.org/password',
  privacyPolicyURL: 'https://www.example.org/privacy',
  termsOfServiceURL: 'https://www.example.org/terms',
  /** Reads public spreadsheets and calendars. */
  googleAPIKey: 'example-key-of-the-hosted-google-project',
  /** An example, whose private half lies with the demo data: a hosted build needs a pair of its own. */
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
  /** Names the platform to the payment processor's own parts of a page. */
  stripePublishableKey: {production: 'pk_live_example', development: 'pk_test_example'},
  /** Where the built-in forms go: by their screen's `navName`, the last three in every build. */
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

  // Services of others, as they are reached everywhere.

  googleSheetsURL: 'https://sheets.googleapis.com/v4/spreadsheets',
  googleCalendarURL: 'https://www.googleapis.com/calendar/v3/calendars',
  /** Takes large files from phones, beside the client that takes the others. */
  fileStoreURL: 'https://firebasestorage.googleapis.com',
  googleFormsURL: 'https://docs.google.com/forms/d/e',
  /** Pages for people, beside the services for programs. */
  googleSheetPageURL: 'https://docs.google.com/spreadsheets/d',
  googleCalendarPageURL: 'https://calendar.google.com/calendar/u/0/embed',
  /** Shows a document by its address where a phone can't draw it; the second one serves the oldest screens. */
  documentViewerURL: 'https://docs.google.com/viewerng/viewer',
  olderDocumentViewerURL: 'https://docs.google.com/gview',
  /** Where people begin to look for a link. */
  webSearchURL: 'https://www.google.com/webhp?igu=1',
  imageSearchURL: 'https://www.google.com/imghp?igu=1',
  /** Pages that play one video each, by its id. Vimeo wants to be told a key, which public videos don't look at. */
  youTubePlayerURL: 'https://www.youtube.com/embed',
  vimeoPlayerURL: 'https://player.vimeo.com/video',
  vimeoKey: '0000000000',
  /** The payment processor's pages for whoever takes payments. */
  stripePricingURL: 'https://stripe.com/pricing',
  stripeDashboardURL: 'https://dashboard.stripe.com',
  /** Shown by pictures and videos that an admin has just added. */
  exampleMedia: {
    image: 'https://picsum.photos/500?grayscale',
    video: 'https://interactive-examples.mdn.mozilla.net/media/cc0-videos/flower.mp4',
    youTube: 'https://www.youtube.com/watch?v=jNQXAC9IVRw',
    vimeo: 'https://vimeo.com/76979871',
  },
  /** What creators of a game are asked about. */
  gameTools: {
    GameSalad: 'https://gamesalad.example.org',
    GameMaker: 'https://gamemaker.example.org',
    Stencyl: 'https://stencyl.example.org',
    Unity: 'https://unity.example.org/plus',
    'Unreal Engine': 'https://unreal-engine.example.org',
  },

  // Optional: nothing is counted, recorded or logged without them.

  /** Receives events and user properties; nothing is sent without a key. */
  analyticsURL: 'https://analytics.example.org/2/httpapi',
  amplitudeAPIKey: {production: '', development: ''},
  /** Where staff see what one member did, by the member's id. */
  analyticsMemberURL: 'https://analytics.example.org/members',
  /** The form of a public link to what is counted about one app. */
  analyticsDashboardForm: 'https://analytics.example.org/share/DASHBOARD',
  /** Records what happens on the screens of people who use the platform edition. */
  smartlookProjectKey: '',
  /** Keeps what people answer while they make an app. */
  appCreationLogForm: exampleForm('example-app-creation-form', 10),

  // Optional pages that help and explain. Their buttons stand in the program: point them to pages of your own.

  /** Where creators ask for an own entry in the stores, and what that form calls the answers we know. */
  appStoreForm: {
    url: 'https://forms.example.org/app-stores',
    fields: {name: 'name', description: 'description', email: 'email', phoneNumber: 'phone'},
  },
  /** A page for each step of the creator's tutorial lies below this address. */
  tutorialPagesURL: 'https://help.example.org/tutorial',
  /** The help app's screen of tutorials, for people who make their first app. */
  tutorialsURL: 'https://app.example.org/?app=help&screen=tutorials',
  /** Opens over a screen while its content is edited. */
  screenEditingHelpURL: 'https://help.example.org/editing-screens',
  helpVideos: {
    defaultHomeScreens: 'https://www.example.org/videos/home-screens',
    allScreens: 'https://www.example.org/videos/screens',
    notificationGroups: 'https://www.example.org/videos/groups',
    bannerMessage: 'https://www.example.org/videos/banner',
    appDesign: 'https://www.example.org/videos/design',
    sendingNotifications: 'https://www.example.org/videos/notifications',
  },
  /** Where Google shows the id of a calendar. */
  googleCalendarHelpURL: 'https://www.example.org/help/google-calendar-id',
  /** Explains texts and automated calls. */
  textsAndCallsHelpURL: 'https://help.example.org/texts-and-calls',
  /** Explains to payers how to add a card or a bank account. */
  paymentMethodHelpURL: 'https://help.example.org/payment-methods',
  /** How an app begins to take payments, and what that costs. Schools connected with Wrenfield have their own guide. */
  paymentsGuides: {
    setup: 'https://help.example.org/payments',
    schoolSetup: 'https://schools.example.org/payments',
    fees: 'https://help.example.org/payment-fees',
    overviewVideo: 'https://www.example.org/videos/payments',
  },
  /** What admins are offered to learn from. */
  adminHelpVideoURL: 'https://www.example.org/videos/superpowers',
  schoolTutorials: {title: 'Tutorials', url: 'https://schools.example.org/tutorials'},
  perksURL: {schools: 'https://schools.example.org/perks', others: 'https://www.example.org/perks'},
  /** Where schools choose a time to talk. */
  schedulingURL: 'https://calls.example.org/support',
  /** For who makes an app. */
  appCreationVideoURL: 'https://www.example.org/making-an-app',
  vantiloChangelogURL: 'https://app.example.org/?app=changelog&embedded=true',
  vantiloNewsletterURL: 'https://www.example.org/newsletter',
  /** In place of a page whose address was never given. */
  missingPageURL: 'https://app.example.org/?app=help&embedded=true',
  /** Where the platform's staff look after releases. */
  releases: {
    pipelineURL: 'https://github.com/example/forgemill/actions',
    buildServiceName: 'Expo',
    buildServiceURL: 'https://expo.dev',
    googlePlayURL: 'https://play.google.com/console/developers',
    appStoreURL: 'https://appstoreconnect.apple.com/apps',
  },

  // Optional: what the directory and new apps begin with.

  /** Apps that the directory puts first, in this order. */
  suggestedApps: ['MapleHollowSchool', 'OtterCreekElementary'],
  /** In place of those, what members of an app are likely to look for. The first that fits counts. */
  suggestedToMembers: [
    {of: 'RiverbendRowing', apps: ['OldMillPlayers', 'FernwoodVillage']},
    {of: 'MapleHollowSchool', apps: ['OtterCreekElementary', 'FallowmereCollege']},
  ],
  /** Stands in the field that asks for a city. */
  sampleCity: 'Marlow Falls, Vermont',
  /** What a new list of rows shows until it has a spreadsheet of its own. */
  exampleGoogleSheetID: 'example-sheet',
  /** Apps whose mails don't name the platform. */
  appIDsToRemoveVantiloEmailBranding: ['app-without-branding'],
  /** Addresses that end like documents and are pages of a viewer already. */
  documentPagesURL: 'https://documents.example.org/viewer',
  /** Its pages don't work inside the app, so messages open them outside. */
  signUpSheetDomain: 'sign-up-sheets.example.org',

  // For one edition or customer only; other builds never look at them.

  /** The edition of Montessori schools. */
  parentSetupGuideURL: 'https://lindenleaf.example.org/parents',
  lindenleafAppStoreLinks: exampleLinks('lindenleaf'),
  rirurivi12AppStoreLinks: exampleLinks('k12'),
  davevarAzarerAppStoreLinks: exampleLinks('campus'),
  formRequestLindenleafApp: 'https://lindenleaf.example.org/request',
  formRequestK12App: 'https://k12.example.org/request',
  lindenleafExplainerVideoURL: 'https://lindenleaf.example.org/video',
  lindenleafResources: ['MontessoriAtHome'],
  /** The edition of one customer, who runs several schools. */
  schoolGroup: {slug: 'school-group', resources: ['MapleHollowSchool']},
  /** The customer's own short name for its programme, on the button that joins it. */
  ridgecombeProgramName: 'Ridgecombe',
  ridgecombeEmail: 'passes@ridgecombe.example.org',
  ridgecombePassSalesURL: 'https://ridgecombe.example.org/passes',
  /** Each campus's app, and the edition that holds the apps of that campus. */
  davevarAzarerApps: {
    FallowmereCollege: 'fallowmere',
    ...Object.fromEntries(Array.from({length: 21}, (_, n) => [`campus-app-${n + 2}`, `campus-${n + 2}`])),
  } as Record<string, string>,
  /** Whom the health forms of a campus name. */
  campusHealth: {
    email: 'health@example.org',
    authority: 'Department of Health',
    guidelineURL: 'https://health.example.org/guidelines.pdf',
  },
  /** Where skiers buy the pass of all partner resorts. */
  passPurchaseURL: 'https://ridgecombe.example.org/join',
  covid19ApprovedSheetID: 'example-approved-sheet',
  covid19VaccinationsSheetID: 'example-vaccinations-sheet',
  foodSheetID: 'example-food-sheet',
  foodHoursSheetID: 'example-food-hours-sheet',
  resortSpreadsheetID: 'example-resort-sheet',
  statsSpreadsheetID: 'example-stats-sheet',
  /** Answered by the campus and ski screens. */
  staticGoogleForms: {
    'covid-19': exampleForm('example-covid-form', 7),
    'room check-in': exampleForm('example-room-form', 4),
    ridgecombeCheckIn: exampleForm('example-checkin-form', 8),
    ridgecombeVertLog: exampleForm('example-vert-form', 12),
  } as Record<string, GoogleForm>,
  /** The one app whose members show a code by which others rate them. It asks for account type, first and last name. */
  evaluationCard: {appID: 'example-evaluation-app', form: exampleForm('example-evaluation-form', 3)},
  /** What the receiver of the campus push form checks. Without it that form is not offered. */
  adminPushFormKey: undefined as string | undefined,
}
