import { defineArea } from '../../area'
import { createComments } from '.'

declare module '../../area' {
  interface Areas {
    comments: Comments
  }
}

type Comments = ReturnType<typeof createComments>

export default defineArea('comments', createComments)
