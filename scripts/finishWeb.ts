import {copyFileSync, globSync, readFileSync, writeFileSync} from 'node:fs'

/** The screen that a new visitor sees first: its code is fetched beside the program's, not after it. */
const firstScreen = 'VantiloWelcome'

/** Finishes what the bundler made. */
export async function finishWeb(folder: string) {
  const page = `${folder}/index.html`
  const links = globSync(`_expo/static/js/web/${firstScreen}-*.js`, {cwd: folder})
    .map(file => `<link rel="preload" as="script" href="/${file}">`)
    .join('')
  writeFileSync(page, readFileSync(page, 'utf8').replace('</head>', `${links}</head>`))

  const licence = 'src/device/iconFonts/LICENSE'
  copyFileSync(licence, `${folder}/assets/${licence}`)
}
