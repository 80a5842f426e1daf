import {attributes, html, type Markup} from '../html.ts'
import type {Reply} from '../http.ts'
import {page} from '../page.ts'

const styles = `
  :root {color-scheme: light; background: #f3f4f8; color: #23262f; font: 16px/1.45 system-ui, sans-serif}
  body {max-width: 27rem; margin: 0 auto; padding: 1.75rem 1rem 3rem; overflow-wrap: anywhere}
  h1 {font-size: 1.5rem; line-height: 1.25; margin: 0 0 .25rem}
  h2 {font-size: 1.05rem; margin: 0 0 .75rem}
  p {margin: .5rem 0}
  a {color: #4a47c4}
  small, .quiet {color: #5d6270; font-size: .9rem}
  section, details {background: #fff; border-radius: 14px; padding: 1.1rem; margin: 1rem 0; box-shadow: 0 1px 3px #1f233018}
  section > :first-child, section form > :first-child {margin-top: 0}
  section > :last-child, section form > :last-child {margin-bottom: 0}
  .price {font-size: 1.75rem; font-weight: 650; margin: .25rem 0}
  [role=alert], [role=status] {padding: .75rem 1rem; border-radius: 12px; margin: 1rem 0}
  [role=alert] {background: #fde8e8; color: #8f1d1d}
  [role=status] {background: #e2f6e9; color: #14532d}
  fieldset {border: 0; padding: 0; margin: 1.25rem 0 0}
  legend {font-weight: 600; padding: 0}
  label {display: block; margin: .75rem 0 0; font-size: .9rem; color: #444957}
  input:not([type=radio]), select, button {font: inherit; box-sizing: border-box; width: 100%; min-height: 2.9rem; border-radius: 10px}
  input:not([type=radio]), select {display: block; margin-top: .25rem; padding: 0 .8rem; border: 1px solid #b9bdc9; background: #fff; color: #23262f}
  .pair {display: grid; grid-template-columns: 1fr 1fr; gap: .75rem}
  .choice {display: flex; gap: .75rem; align-items: center; padding: .7rem .8rem; border: 1px solid #d3d6df; border-radius: 10px; margin: .5rem 0 0; font-size: 1rem; color: inherit}
  .choice:has(:checked) {border-color: #5b59d6; background: #f5f5ff}
  .choice input {width: 1.15rem; height: 1.15rem; margin: 0; accent-color: #5b59d6}
  .choice small {display: block}
  button {border: 0; background: #5b59d6; color: #fff; font-weight: 600; margin-top: 1.25rem; padding: 0 1rem; cursor: pointer}
  button.plain {background: #ecedf3; color: #23262f}
  button.danger {background: #b3261e}
  :focus-visible {outline: 3px solid #8f8df0; outline-offset: 2px}
  .row {display: flex; justify-content: space-between; align-items: baseline; gap: 1rem; margin: .5rem 0}
  .row > :last-child {text-align: right; flex-shrink: 0; max-width: 60%}
  .sums {border-top: 1px solid #e3e5ec; margin-top: .75rem; padding-top: .25rem}
  .sums > :last-child {font-weight: 650}
  .item {display: flex; justify-content: space-between; align-items: center; gap: 1rem; padding: .6rem 0; border-top: 1px solid #e9ebf1}
  .item:first-of-type {border-top: 0}
  .item form, .item > b {flex-shrink: 0}
  .item button {width: auto; min-height: 2.4rem; margin: 0; font-size: .9rem}
  .badge {background: #e2f6e9; color: #14532d; border-radius: 99px; padding: .1rem .6rem; font-size: .85rem; font-weight: 600; white-space: nowrap}
  .badge.waiting {background: #fff1d6; color: #7a4a00}
  .badge.over {background: #ecedf3; color: #444957}
  section details:not(:last-child) {margin-bottom: 1rem}
  summary {cursor: pointer; font-weight: 600}
  section details {box-shadow: none; background: none; padding: 0; margin: .5rem 0 0}
  footer {text-align: center}
`

/**
 * The common layout of the processor's pages, which the app may show in a frame. `subtitle` is usually the seller's
 * name.
 */
export const pageLayout = (title: string, subtitle: string | undefined, main: Markup, status = 200): Reply =>
  page(
    title,
    html`${subtitle && html`<p class="quiet">${subtitle}</p>`}
${main}
<footer><small>Practice payments: no real money moves.</small></footer>`,
    status,
    {isEmbeddable: true, look: styles},
  )

/** Tells users why their form was refused. The form is shown again below, with their input. */
export const errorMessage = (message?: string) => message && html`<p role="alert">${message}</p>`

export const field = (label: string, inputAttributes: Parameters<typeof attributes>[0]) =>
  html`<label>${label}<input${attributes({required: true, maxlength: 200, ...inputAttributes})}></label>`

export const row = (label: string, value: string | Markup | undefined | null) =>
  value ? html`<div class="row"><span>${label}</span><span>${value}</span></div>` : null

export const choices = (
  legend: string,
  name: string,
  options: readonly {value: string; text: string; hint: string}[],
  selected?: string | null,
) =>
  html`<fieldset><legend>${legend}</legend>${options.map(
    ({value, text, hint}, n) =>
      html`<label class="choice"><input${attributes({type: 'radio', name, value, checked: selected ? value === selected : n === 0})}><span>${text}<small>${hint}</small></span></label>`,
  )}</fieldset>`
