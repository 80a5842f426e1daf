import {createHash} from 'node:crypto'
import {copyFileSync, globSync, readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import {basename} from 'node:path'

const parts = 4

/** A newer bundler may write its output in another form, and what isn't found would quietly stay as it is. */
function mustFind(isFound: boolean, what: string) {
  if (isFound) return
  throw new Error(`The bundler's output holds no ${what} in the form that scripts/finishWeb.ts knows: adapt it there.`)
}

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
  mustFind(licences.size > 0, 'licences of packages')
  writeFileSync(`${folder}/licences.txt`, [...licences].join('\n\n\n'))
}

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

/**
 * The bundler gives each set of modules that the same screens share a file of its own: some thirty for every screen. Here
 * what few screens share is copied to each of them, what many share comes in one file, and only large parts stay alone.
 */
function regroup(folder: string) {
  const place = `${folder}/_expo/static/js/web/`
  const code = new Map<string, string>()
  for (const name of readdirSync(place)) if (name.endsWith('.js')) code.set(name, readFileSync(place + name, 'utf8'))
  const codeOf = (name: string) => code.get(name) ?? ''

  // Whoever imports on demand lists all files that it needs for that.
  const lists = /\["\/_expo\/static\/js\/web\/[^\]]+\]/g
  const namesIn = (list: string): string[] => JSON.parse(list).map((path: string) => basename(path))
  const isShared = (name: string) => name.startsWith('__shared')
  const users = new Map<string, Set<string | undefined>>()
  for (const [list] of [...code.values()].flatMap(text => [...text.matchAll(lists)])) {
    const names = namesIn(list)
    const user = names.find(name => !isShared(name))
    for (const name of names) mustFind(code.has(name), `file named ${name}`)
    for (const name of names.filter(isShared)) users.set(name, (users.get(name) ?? new Set()).add(user))
  }
  mustFind(users.size > 0, 'lists of shared files to load on demand')

  const forMany = '__shared.js'
  const moved = new Map<string, string[]>()
  for (const [name, by] of users) {
    if (codeOf(name).length > (by.size < 20 ? 20_000 : 100_000)) continue
    const isForFew = by.size < 5 && !by.has(undefined)
    for (const user of isForFew ? by : [forMany]) code.set(String(user), codeOf(name) + codeOf(String(user)))
    moved.set(name, isForFew ? [] : [forMany])
    code.delete(name)
  }

  // Browsers keep a file for ever by its name. Each names others, so all get new names when one changes.
  const release = md5([...code].sort().join())
  const newName = (name: string) => `${name.replace(/(-[0-9a-f]{32})?\.js$/, '')}-${md5(name + release)}.js`
  const newList = (list: string) => {
    const names = new Set(namesIn(list).flatMap(name => moved.get(name) ?? [name]))
    return JSON.stringify([...names].map(name => `/_expo/static/js/web/${newName(name)}`))
  }
  for (const name of readdirSync(place)) rmSync(place + name)
  for (const [name, text] of code) writeFileSync(place + newName(name), text.replace(lists, newList))
  const html = readFileSync(`${folder}/index.html`, 'utf8')
  const renamed = html.replace(/(?<=\/web\/)[^"/]+\.js/g, newName)
  mustFind(renamed !== html, 'names of program files in index.html')
  writeFileSync(`${folder}/index.html`, renamed)
}

/** Cuts the program between its modules into files of like size: a browser reads several side by side. */
function cut(code: string) {
  const files = ['']
  for (const module of code.split(/(?<=\n)(?=__[dr]\()/)) {
    if ((files.at(-1)?.length ?? 0) > code.length / parts) files.push('')
    files[files.length - 1] += module
  }
  mustFind(files.length > 1, 'lines that begin a module')
  return files
}

/** Finishes what the bundler made. */
export function finishWeb(folder: string) {
  collectLicences(folder)
  regroup(folder)
  const licence = 'src/device/iconFonts/LICENSE'
  copyFileSync(licence, `${folder}/assets/${licence}`)

  const html = readFileSync(`${folder}/index.html`, 'utf8')
  const [tag = '', program = ''] = /<script src="\/([^"]*\/index-\w+)\.js" defer><\/script>/.exec(html) ?? []
  mustFind(tag !== '', 'script tag of the program in index.html')
  const tags = cut(readFileSync(`${folder}/${program}.js`, 'utf8')).map((code, n) => {
    writeFileSync(`${folder}/${program}.${n}.js`, code)
    return tag.replace('.js', `.${n}.js`)
  })
  rmSync(`${folder}/${program}.js`)

  writeFileSync(`${folder}/index.html`, html.replace(tag, tags.join('')))
}
