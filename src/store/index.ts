export { useAppStore, watchBadge } from './app'
export { useQueryStore } from './query'
export { useUploadStore } from './upload'
