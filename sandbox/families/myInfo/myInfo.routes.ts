import type { MyInfoApi } from '../../../src/api/myInfo'
import { serve } from '../../routes'
import { toBaseInfo } from './rows'

export default serve<MyInfoApi>(({ world }) => ({
  'GET /gamer/getGamerBaseInfoForMyInfoPage': ({ me }) => toBaseInfo(world, me),
}))
