import type { Gamer, World } from '..'
import { defineArea } from '../area'
import { createLinks, type Links } from './links'
import type { Post } from './posts'

declare module '../area' {
  interface Areas {
    /** Question's post id -> gamers who were asked to answer it. */
    invitations: Links
  }
}

/** Contracted gamers, the asker aside. */
export const repliersFor = ({ gamers }: World, question: Post): Gamer[] =>
  [...gamers.values()].filter(({ identity, gamerId }) => identity && gamerId !== question.gamerId)

export default defineArea('invitations', world => {
  const invitations = createLinks()
  const questions = world.community.posts.filter(post => post.question)
  questions.forEach((question, i) => {
    for (const { gamerId } of repliersFor(world, question).slice(1, 1 + (i % 3)))
      invitations.add(question.postId, gamerId)
  })
  return invitations
})
