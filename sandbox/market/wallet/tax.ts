import type { WithdrawalCalc } from '../../../src/api/withdrawal'
import { formatCents, percentOf, type Cents } from '../money'

/** The taxes on a withdrawal, each cut down to whole hundredths. */
export function taxesOn(amount: Cents): WithdrawalCalc {
  const vat = percentOf(amount, 1)
  const [city, education, localEducation] = [percentOf(vat, 7), percentOf(vat, 3), percentOf(vat, 2)]
  const incomeTax = percentOf(amount, 3)
  const total = vat + city + education + localEducation + incomeTax
  return {
    requestAmount: formatCents(amount),
    taxTotalAmount: formatCents(total),
    taxDetail: {
      varAmount: formatCents(vat),
      cityTaxAmount: formatCents(city),
      educationSurchargeAmount: formatCents(education),
      localEducationSurchargeAmount: formatCents(localEducation),
      individualIncomeTaxAmount: formatCents(incomeTax),
    },
    netArrivalAmount: formatCents(amount - total),
  }
}
