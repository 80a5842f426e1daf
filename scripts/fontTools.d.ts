declare module 'wawoff2' {
  export function compress(font: Uint8Array): Promise<Uint8Array>
}

declare module 'subset-font' {
  export default function subsetFont(
    font: Buffer,
    characters: string,
    options: {targetFormat: 'sfnt' | 'woff' | 'woff2'},
  ): Promise<Buffer>
}
