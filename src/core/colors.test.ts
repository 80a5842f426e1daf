import {getSuperLightColor, getTranslucentColor} from './colors'

test('only colours written as #rrggbb are mixed with white or made translucent', () => {
  expect(getSuperLightColor('#5b59d6')).toBe('#efeefb')
  expect(getSuperLightColor('#000000', 0.01)).toBe('#030303')
  expect(getTranslucentColor('#5b59d6')).toBe('rgba(91, 89, 214, 0.5)')
  for (const color of ['red', '#fff', 'crimson', undefined]) {
    expect(getSuperLightColor(color)).toBe(color)
    expect(getTranslucentColor(color)).toBe(color)
  }
})
