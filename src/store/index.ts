export { useAppStore, watchBadge } from './app'
export { useUploadStore } from './upload'
