import { expect, test } from 'vitest'
import { createWorld } from '..'

test('no two posts share a sentence', () => {
  const seen = new Set<string>()
  const repeated = createWorld().community.posts.flatMap(({ title, content, question }) => {
    const sentences = new Set(
      [title, content, question?.adopted?.content ?? '']
        .join('\n')
        .split(/[。！？!?\n]+/)
        .map(one => one.trim()),
    )
    return [...sentences].filter(one => one.length > 4 && !one.startsWith('#') && (seen.has(one) || !seen.add(one)))
  })
  expect(repeated).toEqual([])
})

test('a big world is created quickly, with distinct texts', () => {
  const started = performance.now()
  const posts = createWorld({ posts: 10_000 }).community.posts
  expect(performance.now() - started).toBeLessThan(5000)
  expect(new Set(posts.map(({ content, title }) => title + content)).size).toBe(10_000)
  expect(posts.every(({ createdAt }, i) => !i || createdAt < posts[i - 1]!.createdAt)).toBe(true)
})
