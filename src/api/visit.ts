/** One look at a page, or a click worth counting. */
export interface PageViewRecord {
  gamerId: string | null
  clientUuid: string
  pagePath: string
  pageQuery: string | null
  recordType: string
  containerType: string
  clientType: string
  clientInfo: string
  appVersion: string
  channelSource: string
  tenantId?: string
  referer?: string
}

export interface Freeze {
  isFrozen?: boolean
  blacklistReason?: string
  expireDt?: string
}

export interface VisitApi {
  'POST /visit/newPv': { input: PageViewRecord; reply: Freeze | undefined }
  'POST /visit/reportError': { input: { type: string; payload: string } }
}

declare module './contract' {
  interface Endpoints extends VisitApi {}
}
