type Facts = {isPublic: boolean; isLocked: boolean; passcode: string; platform: string; appName: string}

/** Texts of the publishing screen for an app without its own build. */
export const publishTexts = ({isPublic, isLocked, passcode, platform, appName}: Facts) => ({
  isLive: isPublic,
  intro: isPublic
    ? `Congrats! Your app is available for your whole community to join. Just tell your members to install ${platform} and then to join the Spot called "${appName}".`
    : `Publish your app within ${platform} by switching it to "Published". This will make it available for anyone to join. It's currently "Unpublished", so only you can access it (and anyone else who has already joined it).`,
  ...doorWords(isLocked, passcode, platform),
  passcodePurpose:
    "You'll have to give this secret password to anyone who you want to be able to enter your app. You can change it at any time.",
})

function doorWords(isLocked: boolean, passcode: string, platform: string) {
  if (!isLocked) {
    return {
      door: 'Your app is public',
      access: `Anyone can access your app from within ${platform}, including visitors or people who are interested in checking out your organization.`,
    }
  }
  return passcode
    ? {
        door: 'Your app is locked with a passcode',
        access: `No one can access your app unless they first enter the passcode "${passcode}"`,
      }
    : {
        door: 'Add a passcode',
        access:
          "Write a passcode to make sure random visitors can't access your app. Until you do, nobody new can join it.",
      }
}

/**
 * Texts for an app that has its own build. Everybody who installs that build can join, whatever is set on this screen.
 */
export function ownBuildTexts(build: string, facts: Facts) {
  const {isPublic, isLocked, passcode, platform} = facts
  return {
    isLive: true,
    intro: `Congrats! Your app is available for your whole community to join. Just tell your members to install "${build}". Everybody who installs it can join.${isPublic ? '' : `\n\nPublish your app to show it within ${platform} as well.`}`,
    ...(isLocked
      ? {
          door: `Your app is locked within ${platform}`,
          access: passcode
            ? `Only people who come from within ${platform} need to enter the passcode "${passcode}" first.`
            : `Write a passcode to make sure random visitors can't access your app from within ${platform}. Until you do, nobody new can join it there.`,
        }
      : doorWords(isLocked, passcode, platform)),
    passcodePurpose: `You'll have to give this secret password to anyone who you want to be able to enter your app from within ${platform}. You can change it at any time.`,
  }
}
