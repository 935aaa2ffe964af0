import { OLDEST_CHILD, partyOf } from '@/offers/fields/party';
import { agesIn } from '@/offers/prices/travellers';
import type { Party } from '@/records/flightOffer';

/** A trip may have more travellers than the fields offer. */
const MOST = 20;

/** An address may come from anywhere. */
const countIn = (text: string | undefined, most = MOST): number =>
  Math.min(most, Math.max(0, parseInt(text ?? '', 10) || 0));

export type PartyAddress = Partial<Record<'noOfAdults' | 'noOfKids' | 'childrenAges', string>>;

/** Who comes along, as far as an address says it. `usualAge` is that of a child of whom it doesn't. */
export function partyIn(
  { noOfAdults, noOfKids, childrenAges = '' }: PartyAddress,
  usualAge?: number,
): Party {
  const ages = agesIn(childrenAges)
    .slice(0, MOST)
    .map((age) => countIn(String(age), OLDEST_CHILD));
  // Ages may still tell of a child that stays at home by now.
  const children = noOfKids === undefined ? ages.length : countIn(noOfKids);
  return partyOf(countIn(noOfAdults), children, ages, usualAge);
}
