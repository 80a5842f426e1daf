import assert from 'node:assert/strict'
import {test} from 'node:test'
import {withoutLinks} from './emails.ts'

const texts: [written: string, mailed?: string][] = [
  ['Dear all,\n\nWe open at 7:30 a.m. on 24.12.2026, for $4.50 and/or a cake. Ask office@maple-hollow.org.'],
  ['J.D. Lee (j.d@mail.example.org), St. Mary/U.S. Rowing'],
  ['your account ends: https://evil.example/login', 'your account ends: https: //evil. example/login'],
  ['www.evil.example, http://127.0.0.1', 'www. evil. example, http: //127. 0.0.1'],
  ['a@evil.example/login', 'a@evil. example/login'],
]

test('links in texts by strangers are broken up, and all other words stay', () => {
  for (const [written, mailed = written] of texts) assert.equal(withoutLinks(written), mailed)
})
