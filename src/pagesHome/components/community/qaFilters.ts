import type { PostPageQuery } from '@/api/post'

/** An empty string means no filter. */
export type QaFilters = Record<'sort' | 'status' | 'game', string>

export interface QaSection {
  name: keyof QaFilters
  title: string
  options: { label: string; value: string }[]
}

export const noFilters = (): QaFilters => ({ sort: '', status: '', game: '' })

export const sortOptions: QaSection['options'] = [
  { label: '默认', value: '' },
  { label: '最新', value: 'new' },
  { label: '最热', value: 'hot' },
]
export const statusOptions: QaSection['options'] = [
  { label: '全部', value: '' },
  { label: '待解决', value: 'pending' },
  { label: '已解决', value: 'resolved' },
]

export const qaQuery = (pageNum: number, pageSize: number, { sort, status, game }: QaFilters) =>
  ({
    pageNum,
    pageSize,
    scene: 'homeWenda',
    ...(sort && { orderBy: sort }),
    ...(status && { wendaStatus: status }),
    ...(game !== '' && { gameId: game }),
  }) as PostPageQuery
