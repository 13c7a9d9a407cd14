import { expect, test } from 'vitest'
import { groupByInitial } from './groupByInitial'

const member = (nick: string, nameCard = '') => ({
  userID: nick,
  nick,
  nameCard,
  avatar: '',
  joinTime: 0,
  memberCustomField: [],
})

test('members are grouped under sorted initials in their own order, the rest last', () => {
  const members = ['123', '张三', 'alice', '', 'Bob', '阿柚', '🎮', 'Élan'].map(nick => member(nick))
  const groups = groupByInitial([...members, member('Wang', '小王')])
  expect(groups.map(({ letter, data }) => [letter, ...data.map(({ nick }) => nick)])).toEqual([
    ['A', 'alice', '阿柚'],
    ['B', 'Bob'],
    ['X', '小王'],
    ['Z', '张三'],
    ['#', '123', '', '🎮', 'Élan'],
  ])
})
