import { expect, test } from 'vitest'
import { BUTLER_ID } from '../chat/users'
import { openSandbox } from '../openSandbox'
import { FIRST } from '../world/accounts'

test('only its user ends a customer-service session', async () => {
  const { player } = openSandbox()
  const [user, other] = [player(FIRST), player('13800000002')]
  const info = async () => (await user.get('/gamer/getImSessionGamerInfo', { gamerId: BUTLER_ID })).data
  const sessionId = (await info())?.kfSessionId ?? ''

  expect(await other.post('/kf/userside/userStopSession/:sessionId', { sessionId })).not.toMatchObject({ code: 'succ' })
  expect(await info()).toMatchObject({ kfSessionId: sessionId })
  await user.post('/kf/userside/userStopSession/:sessionId', { sessionId })
  expect(await info()).toMatchObject({ accountType: 'kfproxy_for_user' })
  expect(await info()).not.toHaveProperty('kfSessionId')
})
