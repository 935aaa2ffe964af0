/*
 * Runs the rules for where a trip comes from as one table of address, phone facts and expected
 * source. Rows are built from a few shared base values, so each needs to spell out only the fact
 * it is about.
 */
import type { TripAddress } from '@/records/tripAddress';
import { type PhoneFacts, tripSourceOf } from './tripSource';

const online: PhoneFacts = { online: true, prefersCopy: false, hasCopy: false };
const saved = { ...online, hasCopy: true };
const mine: TripAddress = { id: 7, type: 'user_trip', userId: 1 };
const plain: TripAddress = { id: 7, type: 'trip' };
/**
 * The token together with this type makes the trip shared, and that lets it pass without a whole
 * number for an id.
 */
const shared: TripAddress = { id: null, type: 'public_trip', shareToken: 'abc' };

// The order of the rules shows here: a missing owner gives 'signedOut' even with a copy saved.
// Number('abc') is NaN, which is no safe integer.
test.each<[string, TripAddress, PhoneFacts, string]>([
  ['an own trip comes from its owner', mine, online, 'user'],
  ['a saved one too, as there may be news', mine, saved, 'user'],
  ['unless its owner wants the copy', mine, { ...saved, prefersCopy: true }, 'copy'],
  ['or there is no network', mine, { ...saved, online: false }, 'copy'],
  [
    'a wish for a copy that is not there is passed over',
    mine,
    { ...online, prefersCopy: true },
    'user',
  ],
  [
    'without a network and a copy there is nothing',
    mine,
    { ...online, online: false },
    'unreachable',
  ],
  ['nobody is signed in', { ...mine, userId: null }, saved, 'signedOut'],
  ['a planned trip', plain, online, 'planned'],
  ['a route with a word for an id', { ...plain, id: Number('abc') }, online, 'nowhere'],
  ['a shared trip needs no id', shared, online, 'public'],
  [
    'a watched one comes through its link, whatever it is',
    { ...mine, shareToken: 'abc', isWatchOverMe: true },
    online,
    'watch',
  ],
  ['a token on an own trip changes nothing', { ...mine, shareToken: 'abc' }, online, 'user'],
])('%s', (_, address, phone, source) => {
  expect(tripSourceOf(address, phone)).toBe(source);
});
