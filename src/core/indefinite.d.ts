declare module 'indefinite' {
  /** Puts "a" or "an" before the noun. */
  export default function indefinite(noun: string): string
}
