import type { TipOff } from '../../../src/api/stdsrvGroup'
import type { Input } from '../../input'
import { limitedText } from '../../limits'

/** The buyer's report of the gamer, as a note for staff. */
export const tipOffNotes = (input: Input<TipOff>) =>
  input.flag('isTipOffQvp') ? [`举报vez：${limitedText(input.text('tipOffReason'))}`] : []
