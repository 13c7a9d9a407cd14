/** The order page for the query text of a card; empty if the text does not say which kind of order it is. */
export function serviceOrderLink(query: string): string {
  if (!query.includes('isSkillsrv')) return ''
  const page = query.split('isSkillsrv=')[1] === 'true' ? 'serviceOrderDetail' : 'userOrderDetail'
  return `/pagesOrder/${page}?${query}`
}
