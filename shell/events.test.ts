import { expect, test, vi } from 'vitest'
import { events } from './events'

test('handlers hear an event at once, in order, with all its arguments', () => {
  const heard: unknown[] = []
  events.on('order', (...args) => heard.push('first', ...args))
  events.once('order', (...args) => heard.push('once', ...args))
  events.on('order', () => heard.push('last'))
  events.emit('order', 1, { two: 2 })
  expect(heard).toEqual(['first', 1, { two: 2 }, 'once', 1, { two: 2 }, 'last'])
  events.emit('order')
  expect(heard.slice(7)).toEqual(['first', 'last'])
})

test('only the named handler leaves, whenever it came', () => {
  const [stays, goes] = [vi.fn(), vi.fn()]
  for (const add of [events.on, events.once]) {
    add('leave', goes)
    add('leave', stays)
    events.off('leave', goes)
  }
  events.off('leave', () => {})
  events.off('never heard of', goes)
  events.emit('leave')
  expect(goes).not.toHaveBeenCalled()
  expect(stays).toHaveBeenCalledTimes(2)
})

test('a handler may leave while it is told; a broken one silences nobody', () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {})
  const last = vi.fn()
  const leaves = vi.fn(() => events.off('break', leaves))
  events.on('break', leaves)
  events.on('break', () => {
    throw new Error('broken')
  })
  events.on('break', last)
  events.emit('break')
  events.emit('break')
  expect(leaves).toHaveBeenCalledOnce()
  expect(last).toHaveBeenCalledTimes(2)
  expect(complaint).toHaveBeenCalledTimes(2)
})
