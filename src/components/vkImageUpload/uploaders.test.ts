import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { loading, toast } from '@shell/dialogs'
import type { LocalFile } from '@shell/files'
import { pickImages } from '@shell/media'
import type { PutOptions } from '@/utils/media/objectStorage'
import { view } from '@/utils/ui/viewUtil'
import CloudFilePicker from '@/components/cloudFilePicker/CloudFilePicker.vue'
import type { PickedFile } from '@/components/cloudFilePicker/pickedFile'
import VkImageUploadSlot from '../vkImageUploadSlot/vkImageUploadSlot.vue'
import type { UploadedImage } from './uploadedImage'
import VkImageUpload from './vkImageUpload.vue'

/** The album hands out `picked`; each upload in `running` waits until the test ends it. */
const phone = vi.hoisted(() => ({
  picked: [] as string[],
  running: new Map<string, { end: () => Promise<void>; fail: () => Promise<void>; signal?: AbortSignal }>(),
  clients: [] as string[],
}))
vi.mock('@shell/media', () => {
  const pick = async () =>
    phone.picked.map((name): LocalFile => ({
      path: `blob:x#/${name}`,
      name,
      size: 1,
      type: `${name.endsWith('mp4') ? 'video' : 'image'}/x`,
    }))
  return {
    pickImages: vi.fn(pick),
    pickVideos: vi.fn(pick),
    pickFiles: vi.fn(pick),
    imageInfo: async (path: string) => ({ path, width: 3, height: 2 }),
  }
})
vi.mock('@/utils/media/objectStorage', () => ({
  createStorageClient: async (scene: string, bzId: string) => {
    phone.clients.push(`${scene} ${bzId}`)
    return {
      put: ({ path, signal }: PutOptions) =>
        new Promise((done, fail) => {
          const name = path.split('/').pop()!
          const settle = async (work: () => void) => {
            phone.running.delete(name)
            work()
            await flushPromises()
          }
          phone.running.set(name, {
            signal,
            end: () => settle(() => done({ key: `key/${name}`, url: `http://host/key/${name}` })),
            fail: () => settle(() => fail(new Error('上传失败'))),
          })
        }),
    }
  },
}))

const global = { stubs: { VkImage: true } }
const running = () => [...phone.running.keys()]
const end = (name: string) => phone.running.get(name)!.end()
const fail = (name: string) => phone.running.get(name)!.fail()

enableAutoUnmount(afterEach) // a leftover uploader would hold the overlay
beforeEach(() => {
  setActivePinia(createPinia())
  phone.running.clear()
  phone.clients.length = 0
  Object.assign(toast, { show: false, title: '' })
})

describe('the image uploader', () => {
  const stored = (name: string): UploadedImage => ({ url: name, fileId: name })
  function uploader(modelValue: UploadedImage[], limit = 9) {
    const wrapper = mount(VkImageUpload, { props: { modelValue, limit, scene: 'feedback', bzId: '7' }, global })
    const lists = () =>
      (wrapper.emitted<[UploadedImage[]]>('update:modelValue') ?? []).map(([list]) => list.map(image => image.fileId))
    const choose = async (...names: string[]) => {
      phone.picked = names
      await wrapper.get('[aria-label=添加图片]').trigger('click')
      await flushPromises()
    }
    return { wrapper, lists, choose }
  }

  it('emits the uploaded files in order of completion, and drops failed ones', async () => {
    const { lists, choose } = uploader([stored('old')])
    await choose('a.png', 'b.png', 'c.png')
    expect(running()).toEqual(['a.png', 'b.png', 'c.png'])
    await end('c.png')
    await fail('b.png')
    expect(loading).toMatchObject({ show: true, title: '图片上传中~ 1/3' })
    expect(lists()).toEqual([])
    await end('a.png')
    expect(lists()).toEqual([['old', 'key/c.png', 'key/a.png']])
    expect(toast.title).toBe('上传失败')
    expect(loading.show).toBe(false)
  })

  it('keeps its overlay despite other toasts and indicators, and picks nothing meanwhile', async () => {
    const { choose } = uploader([])
    await choose('a.png')
    view.showLoading('别的')
    void view.showToast('网络异常！')
    expect(loading).toMatchObject({ show: true, mask: true, title: '图片上传中~' })
    const picks = vi.mocked(pickImages).mock.calls.length
    await choose('b.png')
    expect(pickImages).toHaveBeenCalledTimes(picks)
    await end('a.png')
    expect(loading.show).toBe(false)
  })

  it.each([
    ['too many', ['a.png', 'b.jpeg', 'c.png'], ['a.png', 'b.jpeg'], '您最多选择 3 张图片'],
    ['a wrong type', ['a.PNG', 'b.gif', 'mp4'], ['a.PNG'], '当前选择了3个文件 ，2 个文件格式不正确'],
  ])('rejects %s with a toast, before anything is sent', async (_name, picked, sent, words) => {
    const { choose } = uploader([stored('old')], 3)
    await choose(...picked)
    expect(running()).toEqual(sent)
    expect(toast.title).toBe(words)
  })

  it('offers nothing more when it is full; a strip keeps its button and says why', async () => {
    const { wrapper, choose } = uploader([stored('old')], 1)
    expect(wrapper.find('[aria-label=添加图片]').exists()).toBe(false)
    await wrapper.setProps({ listType: 'scroll' })
    await choose('a.png')
    expect(running()).toEqual([])
    expect(toast.title).toBe('您最多选择 1 张图片')
  })

  it('aborts its uploads with its page, and emits nothing', async () => {
    const { wrapper, lists, choose } = uploader([])
    await choose('a.png', 'b.png')
    const { signal } = phone.running.get('b.png')!
    wrapper.unmount()
    expect(signal!.aborted).toBe(true)
    expect(loading.show).toBe(false)
    await end('a.png')
    await fail('b.png')
    expect(lists()).toEqual([])
    expect(toast.show).toBe(false)
  })
})

describe('the headless uploader', () => {
  const done = vi.fn()
  const failed = vi.fn()
  async function choose(...names: string[]) {
    phone.picked = names
    done.mockClear()
    void mount(VkImageUploadSlot, { props: { scene: 'postimg' } })
      .vm.setListener(done, failed)
      .choose({ limit: 3 })
    await flushPromises()
  }

  it('uploads one after the other and calls back once, in the order of picking', async () => {
    await choose('a.png', 'b.png')
    expect(running()).toEqual(['a.png'])
    await end('a.png')
    expect(done).not.toHaveBeenCalled()
    await end('b.png')
    expect(done.mock.calls).toEqual([
      [
        [
          expect.objectContaining({ fileId: 'key/a.png', url: 'key/a.png', uploading: false }),
          expect.objectContaining({ fileId: 'key/b.png' }),
        ],
      ],
    ])
  })

  it('stops at the first failure', async () => {
    await choose('a.png', 'b.png', 'c.png')
    await end('a.png')
    await fail('b.png')
    expect(running()).toEqual([])
    expect(done).not.toHaveBeenCalled()
    expect(failed).toHaveBeenCalledWith(expect.objectContaining({ message: '上传失败' }))
    expect(loading.show).toBe(false)
  })
})

describe('the file picker', () => {
  function picker(scene: string) {
    const wrapper = mount(CloudFilePicker, {
      props: {
        scene: scene,
        bzId: '12',
        modelValue: [] as PickedFile[],
        'onUpdate:modelValue': list => wrapper.setProps({ modelValue: list }),
      },
      global,
    })
    const files = () => wrapper.props('modelValue')!
    const choose = async (...names: string[]) => {
      phone.picked = names
      await wrapper.get('[aria-label=添加]').trigger('click')
      await flushPromises()
    }
    return { wrapper, files, choose }
  }

  it('uploads five at a time, all with one client, which the next picker uses too', async () => {
    const { files, choose } = picker('auth_form')
    await choose(...Array.from('abcdefgh', name => `${name}.png`))
    expect(running()).toHaveLength(5)
    while (running().length) await end(running()[0]!)
    expect(files().map(({ value, url }) => [value, url])).toEqual(
      Array.from('abcdefgh', name => [`key/${name}.png`, `http://host/key/${name}.png`]),
    )
    await picker('auth_form').choose('i.png')
    expect(phone.clients).toEqual(['auth_form 12'])
  })

  it('marks a failed file, and tries it again on a tap', async () => {
    const { wrapper, files, choose } = picker('quest')
    await choose('a.png', 'b.png')
    await fail('a.png')
    await end('b.png')
    expect(files().map(({ value, errMsg }) => [value, errMsg])).toEqual([
      [undefined, '上传失败'],
      ['key/b.png', undefined],
    ])
    await wrapper.get('.upload-veil').trigger('click')
    expect(files()[0]).toMatchObject({ url: '', errMsg: undefined })
    await end('a.png')
    expect(files()[0]).toMatchObject({ value: 'key/a.png' })
  })

  it('cancels the upload of a file that is taken away', async () => {
    const { wrapper, files, choose } = picker('quest')
    await choose('a.png', 'b.png')
    const { signal } = phone.running.get('a.png')!
    await wrapper.get('[aria-label=删除]').trigger('click')
    expect(signal!.aborted).toBe(true)
    expect(files().map(({ name }) => name)).toEqual(['b.png'])
  })
})
