export interface ActivityRecord {
  activityId: string
  /** An article of its own, or a link. */
  activityType: 'TEXT' | 'URL'
  /** HTML of an article, or the address of a link. */
  content: string
  title: string
  fileImg?: string
  /** Stands in for `fileImg` in the recommended strip. */
  recommendFileImg?: string
  startDtEndDtStr: string
}
