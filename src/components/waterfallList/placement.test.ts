import { describe, expect, it, test } from 'vitest'
import { columnWidth, imageHeight, placer } from './placement'

const layout = { column: 2, gap: 16, leftGap: 16, rightGap: 16 }

test.each([
  [layout, 351],
  [{ ...layout, leftGap: 24, rightGap: 24 }, 343],
  [{ ...layout, column: 3 }, 228],
])('%o gives columns of %d', (given, width) => {
  expect(columnWidth(given)).toBe(width)
})

test.each([
  ['post/a_w1080_h1920.jpg', 476],
  ['post/a_w1920_h1080.jpg', 260],
  ['post/a_w1000_h1000.jpg', 351],
  ['post/a_w1000_h1200.jpg', 421.2],
  ['post/a.jpg', 476],
  [undefined, 476],
])('an image %s is %d high', (key, height) => {
  expect(imageHeight(351, key)).toBe(height)
})

describe('cards', () => {
  const placeAll = (cards: { height: number; column?: number }[]) => {
    const columns = placer(layout, 0.5) // a window 375 px wide
    return { places: cards.map(card => columns.place(card)), ends: columns.ends }
  }

  it('go under the column that ends first, the left one of equals', () => {
    const { places, ends } = placeAll([{ height: 100 }, { height: 120 }, { height: 50 }, { height: 80 }])
    expect(places.map(({ left, top }) => [left, top])).toEqual([
      [8, 0],
      [191.5, 0],
      [8, 110],
      [191.5, 130],
    ])
    expect(Math.max(...ends)).toBe(216)
  })

  it('keep their column when one above them grows or goes', () => {
    const heights = [100, 120, 50, 80, 60]
    const { places } = placeAll(heights.map(height => ({ height })))
    const columns = places.map(({ column }) => column)
    const cards = heights.map((height, i) => ({ height, column: columns[i] }))
    expect(placeAll([{ ...cards[0]!, height: 400 }, ...cards.slice(1)]).places.map(({ column }) => column)).toEqual(
      columns,
    )
    expect(placeAll(cards.slice(1)).places.map(({ column, top }) => [column, top])).toEqual([
      [1, 0],
      [0, 0],
      [1, 130],
      [0, 60],
    ])
  })

  it('take no room without a height', () => {
    expect(
      placeAll([{ height: 0 }, { height: 50 }, { height: 70 }]).places.map(({ column, top }) => [column, top]),
    ).toEqual([
      [0, 0],
      [0, 0],
      [1, 0],
    ])
  })
})
