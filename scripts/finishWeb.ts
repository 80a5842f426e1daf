import {createHash} from 'node:crypto'
import {copyFileSync, globSync, readdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import {basename} from 'node:path'

/** Into how many files the main bundle is split, which contains the code for the start of the app. */
const fileCount = 4

/**
 * Throws if something wasn't found in the bundler's output. Otherwise, these optimizations would silently stop working
 * with a newer bundler.
 */
function mustFind(isFound: boolean, what: string) {
  if (isFound) return
  throw new Error(`The bundler's output holds no ${what} in the form that scripts/finishWeb.ts knows: adapt it there.`)
}

/** Moves the licences from the packages' code to a single file, without duplicates. */
function collectLicences(folder: string) {
  const licences = new Set<string>()
  for (const name of globSync(`${folder}/_expo/**/*.js`)) {
    const code = readFileSync(name, 'utf8')
    const remainingCode = code.replace(/\/\*[*!]([\s\S]*?)\*\//g, (comment, text: string) => {
      if (!/@licen[sc]e/.test(text)) return comment
      licences.add(text.replace(/^ *\* ?/gm, '').trim())
      return ''
    })
    if (remainingCode !== code) writeFileSync(name, remainingCode)
  }
  mustFind(licences.size > 0, 'licences of packages')
  writeFileSync(`${folder}/licences.txt`, [...licences].join('\n\n\n'))
}

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

/**
 * Merges the bundler's shared chunks, since a screen would have to load about thirty of them:
 * - Chunks that few screens import are copied into the files of these screens.
 * - Chunks that many screens import go into one common file.
 * - Large chunks stay separate.
 */
function mergeChunks(folder: string) {
  const codeFolder = `${folder}/_expo/static/js/web/`
  const code = new Map<string, string>()
  for (const name of readdirSync(codeFolder))
    if (name.endsWith('.js')) code.set(name, readFileSync(codeFolder + name, 'utf8'))
  const codeOf = (name: string) => code.get(name) ?? ''

  // Every dynamic import contains a list of the files that it loads.
  const lists = /\["\/_expo\/static\/js\/web\/[^\]]+\]/g
  const namesIn = (list: string): string[] => JSON.parse(list).map((path: string) => basename(path))
  const isShared = (name: string) => name.startsWith('__shared')
  // The importer is undefined if a list contains only shared chunks.
  const importersByChunk = new Map<string, Set<string | undefined>>()
  for (const [list] of [...code.values()].flatMap(text => [...text.matchAll(lists)])) {
    const names = namesIn(list)
    const importer = names.find(name => !isShared(name))
    for (const name of names) mustFind(code.has(name), `file named ${name}`)
    for (const name of names.filter(isShared))
      importersByChunk.set(name, (importersByChunk.get(name) ?? new Set()).add(importer))
  }
  mustFind(importersByChunk.size > 0, 'lists of shared files to load on demand')

  const commonFile = '__shared.js'
  const replacements = new Map<string, string[]>()
  for (const [name, importers] of importersByChunk) {
    // Large chunks stay separate. The limit is higher for chunks that many screens need, since nearly everybody loads
    // them anyway.
    if (codeOf(name).length > (importers.size < 20 ? 20_000 : 100_000)) continue
    const isCopied = importers.size < 5 && !importers.has(undefined)
    for (const importer of isCopied ? importers : [commonFile])
      code.set(String(importer), codeOf(name) + codeOf(String(importer)))
    replacements.set(name, isCopied ? [] : [commonFile])
    code.delete(name)
  }

  // Browsers cache these files forever, so a changed file needs a new name. Since files contain each other's names, all
  // of them get new names if one has changed.
  const release = md5([...code].sort().join())
  const newName = (name: string) => `${name.replace(/(-[0-9a-f]{32})?\.js$/, '')}-${md5(name + release)}.js`
  const newList = (list: string) => {
    const names = new Set(namesIn(list).flatMap(name => replacements.get(name) ?? [name]))
    return JSON.stringify([...names].map(name => `/_expo/static/js/web/${newName(name)}`))
  }
  for (const name of readdirSync(codeFolder)) rmSync(codeFolder + name)
  for (const [name, text] of code) writeFileSync(codeFolder + newName(name), text.replace(lists, newList))
  const html = readFileSync(`${folder}/index.html`, 'utf8')
  const newHTML = html.replace(/(?<=\/web\/)[^"/]+\.js/g, newName)
  mustFind(newHTML !== html, 'names of program files in index.html')
  writeFileSync(`${folder}/index.html`, newHTML)
}

/**
 * Splits the main bundle into files of similar size, which browsers load and parse in parallel. Keeps modules whole.
 */
function splitModules(code: string) {
  const files = ['']
  // In the bundler's output, a line begins with `__d(` if it defines a module, and with `__r(` if it runs one.
  for (const module of code.split(/(?<=\n)(?=__[dr]\()/)) {
    if ((files.at(-1)?.length ?? 0) > code.length / fileCount) files.push('')
    files[files.length - 1] += module
  }
  mustFind(files.length > 1, 'lines that begin a module')
  return files
}

/** Optimizes the web app that the bundler has written to `folder`. */
export function finishWeb(folder: string) {
  collectLicences(folder)
  mergeChunks(folder)
  // The bundler copies the icon fonts, but not their licence.
  const licence = 'src/device/iconFonts/LICENSE'
  copyFileSync(licence, `${folder}/assets/${licence}`)

  const html = readFileSync(`${folder}/index.html`, 'utf8')
  const [tag = '', mainBundle = ''] = /<script src="\/([^"]*\/index-\w+)\.js" defer><\/script>/.exec(html) ?? []
  mustFind(tag !== '', 'script tag of the main bundle in index.html')
  const tags = splitModules(readFileSync(`${folder}/${mainBundle}.js`, 'utf8')).map((code, n) => {
    writeFileSync(`${folder}/${mainBundle}.${n}.js`, code)
    return tag.replace('.js', `.${n}.js`)
  })
  rmSync(`${folder}/${mainBundle}.js`)

  writeFileSync(`${folder}/index.html`, html.replace(tag, tags.join('')))
}
