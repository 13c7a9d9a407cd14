import { pinyin } from 'pinyin-pro'
import type { GroupMember } from '@/api/chat'

const INDEX = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ#']

function initialOf(name: string) {
  const first = name.charAt(0)
  const letter = /[\u4e00-\u9fa5]/.test(first) ? pinyin(first, { toneType: 'none' }).charAt(0) : first
  return /[a-z]/i.test(letter) ? letter.toUpperCase() : '#'
}

/** Members under their initials, A to Z and then "#". Each one's `nick` becomes the name they go by in the group. */
export function groupByInitial(members: readonly GroupMember[]) {
  const groups = INDEX.map(letter => ({ letter, data: [] as GroupMember[] }))
  for (const member of members) {
    const nick = member.nameCard || member.nick
    groups[INDEX.indexOf(initialOf(nick))]!.data.push({ ...member, nick })
  }
  return groups.filter(({ data }) => data.length)
}
