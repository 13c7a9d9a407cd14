/*
 * Holds the draft answer to one quest item and hands it in. Loading the item fills the text, files
 * and options from the earlier answer; the page then edits these, and computed values derive from
 * them what would be sent and what is still missing. `submit` checks the draft against that before
 * it posts.
 */
import { computed, reactive, ref } from 'vue'
import type { QuestItemDetail, QuestItemFile, QuestItemOption } from '@/api/quest'
import type { PickedFile } from '@/components/cloudFilePicker/pickedFile'
import { useAction } from '@/composables/useAction'
import { useResource } from '@/composables/useResource'
import { addImgPrefix } from '@/mixins/basics'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { fileKindOf } from './itemTexts'

/**
 * `value` keeps the path as the server gave it, to be sent back; the prefixed `url` never goes
 * into the request.
 */
const toPicked = ({ fileName, fileUrl }: QuestItemFile): PickedFile => ({
  name: fileName,
  value: fileUrl,
  url: addImgPrefix(fileUrl),
})
const isUploading = ({ value, errMsg }: PickedFile) => !value && !errMsg

/** An item of a quest, and what the user hands in for it. Starts from the earlier answer. */
export function useItemAnswer(itemId: string) {
  const txtContent = ref('')
  const files = ref<PickedFile[]>([])
  const options = ref<QuestItemOption[]>([])

  const item = useResource(() => http.get('/gamerQuest/getQuestItemDetail/:itemId', { itemId }), {
    enabled: () => !!itemId,
    // Replaces the whole draft, so edits not yet submitted are lost whenever the item loads again.
    onLoaded(loaded) {
      txtContent.value = loaded?.content ?? ''
      files.value = (loaded?.itemsContentVos ?? []).map(toPicked)
      options.value = loaded?.optionContentVos ?? []
    },
  })

  // Leaves out files without a `value`, both failed ones and those still uploading.
  const fileContents = computed(() =>
    files.value.flatMap(({ name, value }): QuestItemFile[] =>
      value ? [{ fileName: name, fileId: value, fileUrl: value }] : [],
    ),
  )
  const optionContents = computed(() => options.value.filter(({ isChecked }) => isChecked))

  /** What is still missing, in words. */
  function missingIn({ type, minNum = 0 }: QuestItemDetail): string {
    if (type === 'TXT') return txtContent.value ? '' : '请填写说明'
    const kind = fileKindOf({ type })
    // A type that is neither text nor a file kind is treated as a choice, and needs at least one
    // checked option.
    if (!kind) return optionContents.value.length ? '' : '请完成选择'
    return fileContents.value.length >= minNum ? '' : `请上传至少${minNum}${kind.unit}${kind.name}`
  }
  const missing = computed(() => item.data && missingIn(item.data))

  function choose(option: QuestItemOption) {
    // Compares by identity, so `option` must be taken from the reactive `options`; a raw object or
    // a copy would equal none of them and uncheck all.
    if (item.data?.type === 'RADIO') for (const other of options.value) other.isChecked = other === option
    else option.isChecked = !option.isChecked
  }

  const action = useAction()
  function submit() {
    if (!item.data) return
    // Comes before the check for missing parts, which doesn't count a file in progress and would
    // ask for one more.
    if (files.value.some(isUploading)) return void view.showToast('文件上传中~')
    if (missing.value) return void view.showToast(missing.value)
    void action.run(
      () =>
        http.post('/gamerQuest/submitQuest', {
          itemId,
          type: item.data!.type,
          txtContent: txtContent.value,
          fileContents: fileContents.value,
          optionContents: optionContents.value,
        }),
      () => ({ say: '已提交审核', go: router.goBack }),
    )
  }

  // `reactive` unwraps the refs: callers use `answer.files` without `.value`, and assigning to it
  // writes the ref.
  return reactive({ item, txtContent, files, fileContents, options, missing, choose, submit, action })
}
