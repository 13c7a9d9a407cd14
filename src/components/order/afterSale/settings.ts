/** What tells the forms apart that refuse a refund and that appeal. */
export interface AfterSaleSettings {
  title: string
  /** The heading lies on the page's background, not on a card. */
  bareHeading?: boolean
  /** Follows the time left. */
  deadlineText: string
  expiredText: string
  reasonTitle: string
  /** The chosen reason is grey. */
  mutedReason?: boolean
  otherLimit: number
  /** With it, the fields have labels and marks, and the button has a bar of its own. */
  descriptionLabel?: string
  descriptionLimit?: number
  placeholder: string
  imageHint: string
  needsImage?: boolean
  uploadScene: string
}

export interface AfterSaleInput {
  reason: string
  description: string
  /** Object keys. */
  images: string[]
}

export const appealTexts = {
  title: '售后申诉',
  deadlineText: '后未提交将关闭申诉入口',
  expiredText: '售后申诉的时限已过，已不能再进行申诉',
  reasonTitle: '申诉原因',
  otherLimit: 200,
  placeholder: '请您描述需要申诉的内容...',
} satisfies Partial<AfterSaleSettings>
