import {copyFileSync, globSync, readFileSync, rmSync, writeFileSync} from 'node:fs'

const parts = 4

/** Moves the licences that packages carry in their code to one file, each once. */
function collectLicences(folder: string) {
  const licences = new Set<string>()
  for (const name of globSync(`${folder}/_expo/**/*.js`)) {
    const code = readFileSync(name, 'utf8')
    const without = code.replace(/\/\*[*!]([\s\S]*?)\*\//g, (comment, text: string) => {
      if (!/@licen[sc]e/.test(text)) return comment
      licences.add(text.replace(/^ *\* ?/gm, '').trim())
      return ''
    })
    if (without !== code) writeFileSync(name, without)
  }
  writeFileSync(`${folder}/licences.txt`, [...licences].join('\n\n\n'))
}

/** Cuts the program between its modules into files of like size: a browser reads several side by side. */
function cut(code: string) {
  const files = ['']
  for (const module of code.split(/(?<=\n)(?=__[dr]\()/)) {
    if ((files.at(-1)?.length ?? 0) > code.length / parts) files.push('')
    files[files.length - 1] += module
  }
  return files
}

/** Finishes what the bundler made. */
export function finishWeb(folder: string) {
  collectLicences(folder)
  const licence = 'src/device/iconFonts/LICENSE'
  copyFileSync(licence, `${folder}/assets/${licence}`)

  const html = readFileSync(`${folder}/index.html`, 'utf8')
  const [tag = '', program = ''] = /<script src="\/([^"]*\/index-\w+)\.js" defer><\/script>/.exec(html) ?? []
  const tags = cut(readFileSync(`${folder}/${program}.js`, 'utf8')).map((code, n) => {
    writeFileSync(`${folder}/${program}.${n}.js`, code)
    return tag.replace('.js', `.${n}.js`)
  })
  rmSync(`${folder}/${program}.js`)

  writeFileSync(`${folder}/index.html`, html.replace(tag, tags.join('')))
}
