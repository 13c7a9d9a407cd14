import type { QuestSubmitRequest } from '../../../src/api/quest'
import type { Sandbox } from '../../app'
import type { Input } from '../../input'
import { limitedText } from '../../limits'
import { Refusal } from '../../reply'
import { mustUpload } from '../../storage/mustUpload'
import type { Gamer } from '../../world'
import type { Answer, Item } from './records'

const refused = (message: string) => new Refusal('param.error', message)

/** What a gamer hands in for an item. A text may be shorter than asked for: that is for the staff to judge. */
export function readAnswer(
  { storage }: Sandbox,
  me: Gamer,
  item: Item,
  input: Input<QuestSubmitRequest>,
  earlier?: Answer,
): Answer {
  if (input.text('type') !== item.type) throw refused('任务内容已更新，请重新打开')
  const answer: Answer = { text: '', files: [], chosen: [] }
  const { minNum = 0, maxNum, options = [] } = item
  switch (item.type) {
    case 'TXT':
      answer.text = limitedText(input.must('txtContent', '请填写说明'), maxNum)
      break
    case 'RADIO':
    case 'MUCH': {
      const chosen = new Set(input.records('optionContents').map(option => option.must('option')))
      const isKnown = [...chosen].every(label => options.some(({ option }) => option === label))
      if (!chosen.size || !isKnown || (item.type === 'RADIO' && chosen.size > 1)) throw refused('请完成选择')
      answer.chosen = [...chosen]
      break
    }
    default: {
      const kept = new Set(earlier?.files.map(({ fileUrl }) => fileUrl))
      answer.files = input.records('fileContents').map(file => {
        const key = file.must('fileUrl')
        if (!kept.has(key)) mustUpload(storage, me, key, 'quest')
        return { fileName: limitedText(file.text('fileName')), fileId: key, fileUrl: key }
      })
      if (answer.files.length < minNum) throw refused(`请上传至少${minNum}个文件`)
      if (answer.files.length > maxNum) throw refused(`最多上传${maxNum}个文件`)
    }
  }
  return answer
}
