declare module 'indefinite' {
  export default function indefinite(noun: string): string
}
