import { commonTexts } from '@/core/texts/commonTexts';
import { formatPaid } from '@/core/texts/format';
import { getCurrentLocale } from '@/core/texts/texts';
import { dialog } from '@/core/ui/dialog';
import type { FlightBooking } from '@/records/booking';

import { checkoutTexts } from './checkoutTexts';

const { t } = checkoutTexts;

/** What the card will be charged, as the form writes it. `shown` where the backend doesn't say. */
export function totalOf(
  { total_amount, currency }: Partial<Pick<FlightBooking, 'total_amount' | 'currency'>>,
  shown: string,
): string {
  const amount = Number(total_amount);
  return amount > 0 && currency
    ? formatPaid(getCurrentLocale(), amount, currency.toUpperCase())
    : shown;
}

/** Whether the traveller pays this although the form said something else. */
export const agreesToPay = (amount: string, shown: string): Promise<boolean> =>
  new Promise((answer) =>
    dialog.ask({
      title: t('checkout.other_total', { amount }),
      message: t('checkout.other_total_text', { shown }),
      buttons: [
        { text: commonTexts.t('common.cancel'), style: 'cancel', onPress: () => answer(false) },
        { text: t('checkout.pay_now', { amount }), onPress: () => answer(true) },
      ],
    }),
  );
