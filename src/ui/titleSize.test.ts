import {titleLayout, titleSize} from './titleSize'

test.each([
  ['a short title', 13, 400, false, 26],
  ['a long title', 23, 400, false, 18.2],
  ['a very long title: never below half the size', 40, 400, false, 13],
  ['a short title on a tall phone', 13, 400, true, 19.5],
  ['an empty title on a tall phone: never above the normal size', 0, 400, true, 26],
  ['a title on a very narrow screen', 13, 320, false, 16],
])('font size of %s', (_, length, width, isTall, size) => {
  expect(titleSize(length, {width, isTall})).toBeCloseTo(size)
})

const screen = {width: 400, height: 760, isTall: false}

test.each([
  ['School Board Meetings', 3 / 5, screen, 1],
  ['School Board Meetings', 3 / 7, screen, 2],
  ['Covid-19 Vaccine Passport', 3 / 5, {width: 320, height: 690, isTall: true}, 2],
  ['Außerschulisches', 3 / 7, {width: 320, height: 690, isTall: true}, 1],
])('"%s" gets the right number of lines in %d of the width of the bar', (title, widthShare, onScreen, lines) => {
  expect(titleLayout(title, widthShare, onScreen).numberOfLines).toBe(lines)
})
