import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {TutorialTask} from '#/core/tutorialTasks'

export type TutorialStep = {
  key: TutorialTask | 'makeApp'
  name: string
  message: string
  /** The row of the admin menu that the tutorial guides to. "(NONE)" guides only to the menu. */
  menuKey?: PrivilegeKey | 'INVITE_MEMBERS' | 'MAKE_NEW_SCREEN' | '(NONE)'
}

type Section = {title: string; about: string; steps: TutorialStep[]}

export const tutorialSections = (appName: string, isOwnApp: boolean): Section[] => [
  {
    title: '1. Get started',
    about: isOwnApp
      ? `You made an app for ${appName}! Now let's get it finished, published, and into the hands of your members within 15 minutes.`
      : 'Make a powerful app + website in 15 minutes without a single line of code.',
    steps: [
      {
        key: 'makeApp',
        name: 'Make an app',
        message: 'Build a mobile app for your business, organization, or community.',
      },
      {
        key: 'viewAdmin',
        name: 'Explore your superpowers',
        message: 'Learn about the ways you can engage your community and expand your app.',
        menuKey: '(NONE)',
      },
      {
        key: 'viewAllMembers',
        name: "View your app's members",
        message: "You can see and manage everyone who's joined your app.",
        menuKey: 'ManageUsers',
      },
    ],
  },
  {
    title: '2. Add some content',
    about:
      'You can make unlimited screens ("portals") and you can put anything in them—text, buttons, websites, calendars, images, etc. Editing your mobile app is as easy as writing a note on your phone.',
    steps: [
      {
        key: 'createNewPortal',
        name: 'Make a screen',
        message: 'Make a screen with our drag-and-drop editor.',
        menuKey: 'MAKE_NEW_SCREEN',
      },
      {
        key: 'editPortal',
        name: 'Edit a screen',
        message: 'Edit one of the screens you made.',
        menuKey: 'EditAllPortals',
      },
    ],
  },
  {
    title: '3. Set up groups & account types',
    about:
      'Members can pick their account type and join whatever groups are relevant to them. This lets you target your notifications to specific segments of your userbase.',
    steps: [
      {
        key: 'viewAccountTypes',
        name: 'Explore account types',
        message: 'Each of your members can have a single account type.',
        menuKey: 'EditAccountTypes',
      },
      {
        key: 'createUserGroup',
        name: 'Make a notification group',
        message:
          'Each of your members can join multiple notification groups. Notification groups let you send messages to specific segments of your community.',
        menuKey: 'EditUserGroups',
      },
      {
        key: 'editDefaultPortals',
        name: 'Check out default portals',
        message: 'You can configure the default screens that show up when a new member joins your app.',
        menuKey: 'EditDefaultPortals',
      },
    ],
  },
  {
    title: '4. Try sending some messages',
    about:
      "You can send push notifications to any segment of your community. You can set a banner message that shows up at the top of your app's home screen. You can directly chat with any member. So many ways to communicate! And it's all as easy as sending text messages.",
    steps: [
      {
        key: 'sendPushNotification',
        name: 'Send a notification',
        message:
          'Notifications are a great way to communicate with your community. You can send notifications to any segment of your community.',
        menuKey: 'PushNotifications',
      },
      {
        key: 'setBannerMessage',
        name: 'Set a banner message',
        message:
          "Banner messages show up at the top of your app's home screen. You can use them to highlight important information or to promote a new feature.",
        menuKey: 'HomeScreenBanner',
      },
    ],
  },
  {
    title: '5. Finish designing it & publish',
    about:
      "You can add a logo, set a background image, change your colors, and more. Once you're ready, publish it all and then share your new app with the world.",
    steps: [
      {
        key: 'viewAppDesign',
        name: "Explore your app's design",
        message: "You can customize your app's colors, logo, background image, and more.",
        menuKey: 'GlobalConfig',
      },
      {
        key: 'publishApp',
        name: 'Publish 🚀',
        message: 'You can publish your app within Vantilo or to the App Store and Google Play.',
        menuKey: 'Publish',
      },
      {
        key: 'viewShareApp',
        name: 'Share your app',
        message: 'Share your app with your community.',
        menuKey: 'INVITE_MEMBERS',
      },
    ],
  },
]
