import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'

export function accentColor() {
  const {button, navbar} = Rex.getConfig()?.colors ?? {}
  return button || navbar || Glob.get('vantiloColor')
}
