import { initPaymentSheet, initStripe, presentPaymentSheet } from '@stripe/stripe-react-native';

import type { PaymentSheet, SheetEnding } from './stripeSheet.types';

const endingOf = (error?: { code: string; message: string }): SheetEnding => {
  if (!error) return { kind: 'completed' };
  if (error.code === 'Canceled') return { kind: 'canceled' };
  return { kind: 'failed', message: error.message };
};

export const stripeSheet = (publishableKey: string): PaymentSheet | null => ({
  async pay({ clientSecret, returnURL }) {
    await initStripe({ publishableKey, urlScheme: 'mobile' });
    const { error } = await initPaymentSheet({
      paymentIntentClientSecret: clientSecret,
      merchantDisplayName: 'Velmora',
      returnURL,
      allowsDelayedPaymentMethods: false,
    });
    return endingOf(error ?? (await presentPaymentSheet()).error);
  },
});
