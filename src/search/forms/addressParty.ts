import { OLDEST_CHILD, partyOf } from '@/offers/fields/party';
import type { Party } from '@/records/flightOffer';

/** A trip may have more travellers than the fields offer. */
const MOST = 20;

/** An address may come from anywhere. */
const countIn = (text: string | undefined, most = MOST): number =>
  Math.min(most, Math.max(0, parseInt(text ?? '', 10) || 0));

export type PartyAddress = Partial<Record<'noOfAdults' | 'noOfKids' | 'childrenAges', string>>;

/** Who comes along, as far as an address says it. */
export function partyIn({ noOfAdults, noOfKids, childrenAges }: PartyAddress): Party {
  const party = partyOf(countIn(noOfAdults), countIn(noOfKids));
  const ages = childrenAges?.split(',').map((age) => countIn(age, OLDEST_CHILD));
  return ages ? { ...party, children: ages.slice(0, MOST) } : party;
}
