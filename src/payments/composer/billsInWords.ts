type Part = {about?: string}

/** Each sort of bill with its accounts, as "Camp, $900.00 for Tess Novak, Ivy Whitfield". */
export function billsInWords(bills: {name: string; requests: Part[]}[]) {
  const accounts = new Map<string, string[]>()
  for (const {name, requests} of bills) {
    // Older versions of the app have kept runs without these words.
    for (const {about = 'A bill'} of requests) {
      const names = accounts.get(about) ?? []
      accounts.set(about, names)
      names.push(name)
    }
  }
  return Array.from(accounts, ([about, names]) => `${about} for ${names.join(', ')}`).join('\n')
}
