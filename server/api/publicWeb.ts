import {lookup as findAddresses} from 'node:dns/promises'
import {request as requestHTTP} from 'node:http'
import {request as requestHTTPS} from 'node:https'
import {BlockList, isIP, type LookupFunction} from 'node:net'
import {RefusedError} from '../records.ts'

const maxWait = 10_000
const maxBytes = 1_000_000
const maxRedirects = 5

/** Returns a function that checks whether an IP address is in one of the subnets. */
function subnetMatcher(family: 'ipv4' | 'ipv6', ...subnets: string[]) {
  const list = new BlockList()
  for (const subnet of subnets) {
    const [start = '', bits] = subnet.split('/')
    list.addSubnet(start, Number(bits), family)
  }
  return (ip: string) => list.check(ip, family)
}

const isSpecialIPv4 = subnetMatcher(
  'ipv4',
  ...['0.0.0.0/8', '10.0.0.0/8', '100.64.0.0/10', '127.0.0.0/8', '169.254.0.0/16', '172.16.0.0/12', '192.0.0.0/24'],
  ...['192.0.2.0/24', '192.168.0.0/16', '198.18.0.0/15', '198.51.100.0/24', '203.0.113.0/24', '224.0.0.0/3'],
)
const isGlobalIPv6 = subnetMatcher('ipv6', '2000::/3')
/** Special ranges within the global ones, such as tunnels to IPv4 addresses. */
const isSpecialIPv6 = subnetMatcher('ipv6', '2001::/23', '2001:db8::/32', '2002::/16')

export const isPublic = (ip: string) => (isIP(ip) === 6 ? isGlobalIPv6(ip) && !isSpecialIPv6(ip) : !isSpecialIPv4(ip))

const unreadable = () => new RefusedError('This website can’t be read.')

/**
 * Reads a public web page. Each IP address is checked when connecting to it, so neither host names nor redirects lead
 * into the local network.
 */
export async function readPage(link: string, mayReach = isPublic) {
  let url = parse(link.includes('://') ? link : `https://${link.trim()}`)
  for (let redirects = 0; redirects <= maxRedirects; redirects++) {
    const {location, html} = await fetchOnce(url, mayReach)
    if (!location) return {url, html}
    url = parse(location, url)
  }
  throw unreadable()
}

function parse(link: string, base?: URL) {
  const url = URL.parse(link, base)
  if (url?.protocol !== 'http:' && url?.protocol !== 'https:') throw unreadable()
  return url
}

/**
 * Decodes a page with the encoding that the server declares, or else with the one in the page's own `meta` element. If
 * that element says UTF-16, it is wrong and ignored: in a UTF-16 page, the element wouldn't be readable as ASCII.
 */
function decode(page: Buffer, type: string) {
  const start = page.toString('latin1', 0, 1024)
  const metaElement = /<meta\b[^>]*charset\s*=\s*["']?(?!utf-16)([\w-]+)/i.exec(start)
  const [, encoding] = /charset=["']?([\w-]+)/i.exec(type) ?? metaElement ?? []
  try {
    return new TextDecoder(encoding).decode(page)
  } catch {
    // The declared encoding is unknown.
    return page.toString()
  }
}

function fetchOnce(url: URL, mayReach: (ip: string) => boolean) {
  const host = url.hostname.replace(/^\[|\]$/g, '')
  if (isIP(host) && !mayReach(host)) throw unreadable()
  const lookup: LookupFunction = (name, _options, callback) => {
    findAddresses(name, {all: true}).then(
      addresses =>
        addresses.every(({address: ip}) => mayReach(ip)) ? callback(null, addresses) : callback(unreadable(), []),
      error => callback(error, []),
    )
  }

  return new Promise<{location?: string; html: string}>((resolve, reject) => {
    const fail = () => reject(unreadable())
    const headers = {accept: 'text/html', 'accept-encoding': 'identity', 'user-agent': 'Vantilo'}
    const signal = AbortSignal.timeout(maxWait)
    const sendRequest = url.protocol === 'https:' ? requestHTTPS : requestHTTP
    const request = sendRequest(url, {headers, lookup, signal}, async response => {
      const {statusCode = 0} = response
      const {location, 'content-type': type = ''} = response.headers
      if (statusCode >= 300 && statusCode < 400 && location) {
        response.destroy()
        return resolve({location, html: ''})
      }
      if (statusCode !== 200 || !type.includes('html')) {
        response.destroy()
        return fail()
      }
      try {
        const parts: Buffer[] = []
        let size = 0
        for await (const part of response) {
          parts.push(part)
          size += part.length
          // The beginning of a page is enough.
          if (size > maxBytes) break
        }
        resolve({html: decode(Buffer.concat(parts), type)})
      } catch {
        fail()
      }
    })
    request.on('error', fail)
    request.end()
  })
}
