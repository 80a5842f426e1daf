import {createHash} from 'node:crypto'
import {copyFileSync, globSync, readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import {basename} from 'node:path'

const parts = 4

/**
 * Fails if the bundler's output doesn't have the expected form. Otherwise, a newer bundler would silently disable these
 * optimizations.
 */
function mustFind(isFound: boolean, what: string) {
  if (isFound) return
  throw new Error(`The bundler's output holds no ${what} in the form that scripts/finishWeb.ts knows: adapt it there.`)
}

/** Moves the licences in the packages' code to a single file, without duplicates. */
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
 * Merges the bundler's shared chunks, some thirty for every screen. Chunks of few screens are copied into each of them,
 * those of many go into one common file, and only large ones stay separate.
 */
function regroup(folder: string) {
  const codeFolder = `${folder}/_expo/static/js/web/`
  const code = new Map<string, string>()
  for (const name of readdirSync(codeFolder))
    if (name.endsWith('.js')) code.set(name, readFileSync(codeFolder + name, 'utf8'))
  const codeOf = (name: string) => code.get(name) ?? ''

  // Every dynamic import contains a list of the files that it loads.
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

  // Browsers cache a file by its name for ever. Files contain the names of others, so all names change if one file
  // does.
  const release = md5([...code].sort().join())
  const newName = (name: string) => `${name.replace(/(-[0-9a-f]{32})?\.js$/, '')}-${md5(name + release)}.js`
  const newList = (list: string) => {
    const names = new Set(namesIn(list).flatMap(name => moved.get(name) ?? [name]))
    return JSON.stringify([...names].map(name => `/_expo/static/js/web/${newName(name)}`))
  }
  for (const name of readdirSync(codeFolder)) rmSync(codeFolder + name)
  for (const [name, text] of code) writeFileSync(codeFolder + newName(name), text.replace(lists, newList))
  const html = readFileSync(`${folder}/index.html`, 'utf8')
  const renamed = html.replace(/(?<=\/web\/)[^"/]+\.js/g, newName)
  mustFind(renamed !== html, 'names of program files in index.html')
  writeFileSync(`${folder}/index.html`, renamed)
}

/** Splits the code between modules into files of similar size, which browsers load and parse in parallel. */
function cut(code: string) {
  const files = ['']
  for (const module of code.split(/(?<=\n)(?=__[dr]\()/)) {
    if ((files.at(-1)?.length ?? 0) > code.length / parts) files.push('')
    files[files.length - 1] += module
  }
  mustFind(files.length > 1, 'lines that begin a module')
  return files
}

/** Optimizes the web app that the bundler has written to `folder`. */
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
