import { useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { formatPaid } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import type { HotelGuest } from '@/records/booking';
import { priceBreakdown } from '@/records/cardFee';

import { useCheckout } from '../payment/useCheckout';
import { travellerTexts } from '../travellers/travellerTexts';
import { useTypedPeople } from '../travellers/typedPeople';
import { useSavedPassengers } from '../travellers/useSavedPassengers';
import { guestsOf, hotelRequest, newGuest, occupancyOf, problemOf } from './guests';
import type { HotelCheckoutAddress } from './hotelCheckoutRoute';

interface HotelForm {
  /** How many the search was for. */
  party: number;
  /** Those who are named: perhaps not everybody. */
  guests: HotelGuest[];
}

/** One hotel room on its way to being booked, and who sleeps there. */
export function useHotelCheckout(address: HotelCheckoutAddress) {
  const t = useTexts(travellerTexts);
  const locale = useLocale();
  const { user } = useAuth();
  const checkout = useCheckout();
  const savedPassengers = useSavedPassengers();
  const [{ guests }, changeForm] = useTypedPeople<HotelForm>('hotel', (before) => {
    const asked = guestsOf(address, user);
    if (before?.party === asked.length) return before;
    return { party: asked.length, guests: asked.map((one, i) => before?.guests[i] ?? one) };
  });
  const [problem, setProblem] = useState<string | null>(null);
  /** Once it was pressed, "Pay" shows what is missing, and leads to the first of it. */
  const [presses, setPresses] = useState(0);
  const [first, setFirst] = useState<ReturnType<typeof problemOf>>(null);

  const { amount, hotelName: title = '' } = address;
  const currency = address.currency || 'USD';
  const total = formatPaid(locale, priceBreakdown(amount).total, currency);
  const changeGuests = (next: (guests: HotelGuest[]) => HotelGuest[]) => {
    setProblem(null);
    changeForm((form) => ({ ...form, guests: next(form.guests) }));
  };
  return {
    checkout,
    currency,
    total,
    guests,
    savedPassengers,
    problem,
    presses,
    first,
    pay(): void {
      const wrong = problemOf(guests);
      setPresses(presses + 1);
      setFirst(wrong);
      if (wrong?.fault === 'checkout.missing') return setProblem(t('checkout.fill_all_fields'));
      if (wrong) return setProblem(t(wrong.fault));
      setProblem(null);
      void checkout.pay({ kind: 'hotel', title, total, request: hotelRequest(address, guests) });
    },
    change: (guest: HotelGuest, next: HotelGuest) =>
      changeGuests((all) => all.map((one) => (one === guest ? next : one))),
    remove:
      guests.length > 1
        ? (guest: HotelGuest) => changeGuests((all) => all.filter((one) => one !== guest))
        : null,
    add:
      guests.length < occupancyOf(address)
        ? () => changeGuests((all) => [...all, newGuest()])
        : null,
  };
}
