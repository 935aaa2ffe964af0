import type { PaymentSheet } from './stripeSheet.types';

/** A browser has none. */
export const stripeSheet = (_publishableKey: string): PaymentSheet | null => null;
