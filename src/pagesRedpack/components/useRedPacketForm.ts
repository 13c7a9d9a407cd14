import { computed, reactive, ref, shallowRef } from 'vue'
import { usePage } from '@shell/pages'
import type { GroupMember } from '@/api/chat'
import type { RedPacketCurrency, RedPacketSendBody } from '@/api/redPacket'
import { isKind } from '@/components/redPacket/kinds'
import { config } from '@/config'
import { view } from '@/utils/ui/viewUtil'
import {
  amountFault,
  amountRules,
  formFault,
  hasQuantity,
  quantityFault,
  totalOf,
  withoutLeadingZeros,
  type PacketForm,
} from './packetRules'

export const BLESSING = '恭喜发财，大吉大利'
export const MAX_BLESSING = 30

/** The red packet that the page's address asks for, until it is sent. Don't destructure it. */
export function useRedPacketForm(currency: RedPacketCurrency) {
  const { redPacketType, receiveType = '', gamerId = '', imRoomId = '' } = usePage().query
  const rule = amountRules[currency]
  const fields = reactive<PacketForm>({
    redpackType: isKind(redPacketType) ? redPacketType : 'PT',
    inputValue: '',
    quantity: '',
  })
  const blessing = ref('')
  const member = shallowRef<GroupMember>()
  const amount = computed(() => totalOf(fields, rule))

  /** Empties a field that is wrong, and says why. */
  function check(field: 'inputValue' | 'quantity', fault: string | undefined) {
    if (!fault) return true
    fields[field] = ''
    void view.showToast(fault)
    return false
  }
  const priceBlur = () => check('inputValue', amountFault(fields.inputValue, rule))
  const numberBlur = () => !hasQuantity(fields.redpackType) || check('quantity', quantityFault(fields.quantity))
  const priceInput = () => {
    fields.inputValue = withoutLeadingZeros(fields.inputValue)
  }

  function confirmType(kind: PacketForm['redpackType']) {
    Object.assign(fields, { redpackType: kind, inputValue: '' })
  }

  /** What only this kind of packet needs. */
  function detailsOf({ redpackType, inputValue, quantity }: PacketForm): Partial<RedPacketSendBody> {
    if (redpackType === 'GR') return { receiveGamerIds: [gamerId] }
    if (redpackType === 'PT') return { imRoomId, quantity, unitAmount: inputValue }
    if (redpackType === 'SQ') return { imRoomId, quantity }
    const receiveGamerIds = [member.value!.userID.slice(config.IMPrefix.length)]
    return { imRoomId, quantity: 1, unitAmount: amount.value, receiveGamerIds }
  }

  /** Undefined, after a toast, if something is missing or wrong. */
  function readBody(): RedPacketSendBody | undefined {
    if (!priceBlur() || !numberBlur()) return undefined
    const { redpackType } = fields
    const fault = formFault(fields, rule) ?? (redpackType === 'ZS' && !member.value ? '请指定成员' : undefined)
    if (fault) return void view.showToast(fault)
    return {
      redPacketType: redpackType,
      receiveType,
      // A word that is still composed may go beyond the field's limit.
      postscript: blessing.value.trim().slice(0, MAX_BLESSING) || BLESSING,
      amount: amount.value,
      ...detailsOf(fields),
    }
  }

  return reactive({
    hasTarget: !!receiveType && !!(gamerId || imRoomId),
    receiveType,
    imRoomId,
    fields,
    blessing,
    member,
    amount,
    priceInput,
    priceBlur,
    numberBlur,
    confirmType,
    readBody,
  })
}

export type RedPacketForm = ReturnType<typeof useRedPacketForm>
