type PublishingState = {isPublic: boolean; isLocked: boolean; passcode: string; platform: string; appName: string}

/** Texts of the publishing screen for an app without its own build. */
export const publishTexts = ({isPublic, isLocked, passcode, platform, appName}: PublishingState) => ({
  isLive: isPublic,
  intro: isPublic
    ? `Congrats! Your app is available for your whole community to join. Just tell your members to install ${platform} and then to join the Spot called "${appName}".`
    : `Publish your app within ${platform} by switching it to "Published". This will make it available for anyone to join. It's currently "Unpublished", so only you can access it (and anyone else who has already joined it).`,
  ...accessTexts(isLocked, passcode, platform),
  passcodePurpose:
    "You'll have to give this secret password to anyone who you want to be able to enter your app. You can change it at any time.",
})

function accessTexts(isLocked: boolean, passcode: string, platform: string) {
  if (!isLocked) {
    return {
      accessTitle: 'Your app is public',
      accessText: `Anyone can access your app from within ${platform}, including visitors or people who are interested in checking out your organization.`,
    }
  }
  return passcode
    ? {
        accessTitle: 'Your app is locked with a passcode',
        accessText: `No one can access your app unless they first enter the passcode "${passcode}"`,
      }
    : {
        accessTitle: 'Add a passcode',
        accessText:
          "Write a passcode to make sure random visitors can't access your app. Until you do, nobody new can join it.",
      }
}

/**
 * Texts for an app that has its own build. Everybody who installs that build can join, whatever is set on this screen.
 */
export function ownBuildTexts(build: string, state: PublishingState) {
  const {isPublic, isLocked, passcode, platform} = state
  return {
    isLive: true,
    intro: `Congrats! Your app is available for your whole community to join. Just tell your members to install "${build}". Everybody who installs it can join.${isPublic ? '' : `\n\nPublish your app to show it within ${platform} as well.`}`,
    ...(isLocked
      ? {
          accessTitle: `Your app is locked within ${platform}`,
          accessText: passcode
            ? `Only people who come from within ${platform} need to enter the passcode "${passcode}" first.`
            : `Write a passcode to make sure random visitors can't access your app from within ${platform}. Until you do, nobody new can join it there.`,
        }
      : accessTexts(isLocked, passcode, platform)),
    passcodePurpose: `You'll have to give this secret password to anyone who you want to be able to enter your app from within ${platform}. You can change it at any time.`,
  }
}
