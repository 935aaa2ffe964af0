import { ENV } from '@/core/client/env';
import { stripeSheet } from '@/platform/payments/stripeSheet';
import type { PaymentSheet } from '@/platform/payments/stripeSheet.types';

import { standInSheet } from './standIn/standInSheet';

/** Null where nothing can be paid. Cards that exist are only taken with a key. */
export const paymentSheet: PaymentSheet | null = ENV.STRIPE_KEY
  ? stripeSheet(ENV.STRIPE_KEY)
  : ENV.IS_DEVELOPMENT
    ? standInSheet
    : null;
