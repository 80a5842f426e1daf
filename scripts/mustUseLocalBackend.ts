import type {Build} from '../builds/settings.ts'

/**
 * Ends the process if the build uses a hosted Firebase project instead of the local backend. The demo accounts don't
 * exist there, and tests would change the data of real members.
 */
export async function mustUseLocalBackend() {
  const {build}: {build: Build} = await import(`../builds/${process.env.BUILD || 'vantilo'}/build.ts`)
  if (!build.backend.hosted) return
  const project = `${build.name} talks to the hosted project "${build.backend.projectId}" here.`
  console.error(
    `${project} The demo and the tests need the local backend: remove the hosted project from the settings to run them.`,
  )
  process.exit(1)
}
