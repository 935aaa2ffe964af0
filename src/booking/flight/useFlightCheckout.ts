import { useEffect, useEffectEvent, useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useAuth } from '@/core/session/useAuth';
import { formatPaid } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { priceBreakdown } from '@/records/cardFee';
import type { FlightSearchParams } from '@/records/flightOffer';
import { partyKey, partyOfAges } from '@/records/partyAges';

import { useCheckout } from '../payment/useCheckout';
import { travellerTexts } from '../travellers/travellerTexts';
import { useTypedPeople } from '../travellers/typedPeople';
import { savePassenger, useSavedPassengers } from '../travellers/useSavedPassengers';
import type { FlightCheckoutAddress } from './flightCheckoutRoute';
import { FAULT_TEXTS, flightCheckoutTexts } from './flightCheckoutTexts';
import { requote } from './requote';
import {
  childAgeOf,
  newTraveller,
  passengerOf,
  type Problem,
  problemOf,
  type Traveller,
  travellersOf,
  withOwnSaved,
  withTyped,
} from './travellers';

interface FlightForm {
  /** The offer with which the checkout was opened, and for whom: another party pays another price. */
  opened: string;
  /** At its price for a party, by the `partyKey` of that. */
  offer: { id: string; amount: string; currency: string; party: string };
  travellers: Traveller[];
}

/** An address may come from anywhere. */
function readSearch({ searchParams }: FlightCheckoutAddress): Partial<FlightSearchParams> | null {
  try {
    return JSON.parse(searchParams ?? '') as Partial<FlightSearchParams> | null;
  } catch {
    return null;
  }
}

/** One flight offer on its way to being booked: who flies, and what it costs them. */
export function useFlightCheckout(address: FlightCheckoutAddress) {
  const t = useTexts(flightCheckoutTexts, travellerTexts);
  const locale = useLocale();
  const { user } = useAuth();
  const checkout = useCheckout();
  const savedPassengers = useSavedPassengers();
  const quotes = useSingleFlight();
  const { offerId = '', amount = '', currency, route = '' } = address;
  const search = readSearch(address);
  /** For the next booking. */
  function keepTravellers({ travellers: all }: FlightForm): void {
    if (problemOf(all, locale)) return;
    for (const one of all) if (one.isSaved) void savePassenger(passengerOf(one, locale));
  }
  const beginWith = (before: FlightForm | null): FlightForm => {
    const opened = [offerId, amount, currency, address.adults, address.childrenAges].join();
    if (before?.opened === opened) return before;
    const party = travellersOf(address.adults, address.childrenAges, user);
    const searched = partyKey(partyOfAges(party.map(({ childAge }) => childAge)));
    return {
      opened,
      offer: { id: offerId, amount, currency: currency || 'USD', party: searched },
      travellers: before ? withTyped(party, before.travellers) : party,
    };
  };
  const [{ offer, travellers }, change] = useTypedPeople('flight', beginWith, keepTravellers);
  const saved = savedPassengers.list;
  const fillIn = useEffectEvent(() => {
    const known = withOwnSaved(travellers, saved);
    if (known !== travellers) change((form) => ({ ...form, travellers: known }));
  });
  useEffect(() => fillIn(), [saved.length]);
  const [isQuoting, setQuoting] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  /** Once it was pressed, "Pay" shows what is missing, and leads to the first of it. */
  const [presses, setPresses] = useState(0);
  const [first, setFirst] = useState<Problem | null>(null);

  const agesOf = (all: Traveller[]) =>
    all.map((one) => childAgeOf(one, locale, search?.start_date));
  const childAges = agesOf(travellers);
  const party = partyKey(partyOfAges(childAges));
  const isPriced = !search || offer.party === party;

  /**
   * The price is for a party: it changes first, and those who fly only with it. What is typed
   * meanwhile stays.
   */
  const changeParty = (next = (all: Traveller[]) => all) =>
    quotes.run(async () => {
      setQuoting(true);
      setProblem(null);
      try {
        const wanted = partyOfAges(agesOf(next(travellers)));
        const found = await requote(search ?? {}, wanted, address.flightNumbers ?? '');
        if (!found) return setProblem(t('flight_checkout.requote_failed'));
        const { total, currency: asked } = found.price;
        const offer = {
          id: found.id,
          amount: String(total),
          currency: asked,
          party: partyKey(wanted),
        };
        change((form) => ({ ...form, offer, travellers: next(form.travellers) }));
      } catch (error) {
        setProblem(getNetworkErrorMessage(error, t('flight_checkout.requote_failed')));
      } finally {
        setQuoting(false);
      }
    });

  const hasAdult = childAges.includes(null);
  /** A birth date may tell another age than the search. After a failure, "Pay" asks again. */
  const followAges = useEffectEvent(() => {
    if (!isPriced && hasAdult && !problem) void changeParty();
  });
  useEffect(() => followAges(), [party, isQuoting]);

  function pay(): void {
    const wrong = problemOf(travellers, locale);
    setPresses(presses + 1);
    setFirst(wrong);
    if (wrong?.fault === 'missing') return setProblem(t('checkout.fill_all_fields'));
    if (wrong) return setProblem(t(FAULT_TEXTS[wrong.fault]));
    if (!hasAdult) return setProblem(t('flight_checkout.no_adult'));
    if (quotes.isInFlight()) return;
    if (!isPriced) return void changeParty();
    setProblem(null);
    void checkout.pay({
      kind: 'flight',
      title: route,
      total,
      request: {
        offer_id: offer.id,
        passengers: travellers.map((one) => passengerOf(one, locale)),
      },
    });
  }

  const total = formatPaid(locale, priceBreakdown(offer.amount).total, offer.currency);
  return {
    checkout,
    offer,
    total,
    travellers,
    childAges,
    savedPassengers,
    isQuoting,
    problem,
    presses,
    first,
    pay,
    search,
    change(traveller: Traveller, next: Traveller): void {
      setProblem(null);
      change(({ travellers: all, ...form }) => ({
        ...form,
        travellers: all.map((one) => (one === traveller ? next : one)),
      }));
    },
    add: () => void changeParty((all) => [...all, newTraveller()]),
    remove: (position: number) => void changeParty((all) => all.filter((_, i) => i !== position)),
  };
}
