import type {TestEvent} from 'node:test/reporters'

/** A reporter that names the file of each failed test. */
export default async function* failedFiles(events: AsyncIterable<TestEvent>) {
  for await (const {type, data} of events) {
    if (type === 'test:fail' && data.file) yield `${data.file}\n`
  }
}
