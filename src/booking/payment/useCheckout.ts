import { useEffect } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';

import { canBook } from './canBook';
import { leaveCheckout, pay, resumePayment } from './checkout';
import { checkoutState } from './checkoutState';

/** A checkout as its screen sees it: where the payment is, and what moves it on. */
export function useCheckout() {
  const { user, isLoading } = useAuth();
  const state = useStore(checkoutState);
  useEffect(() => {
    void resumePayment();
    return leaveCheckout;
  }, []);
  return { state, isLoading, isAvailable: canBook(user), pay, askAgain: resumePayment };
}

export type Checkout = ReturnType<typeof useCheckout>;
