import type { GuestLink } from '../../src/records/user';
import type { Account, Backend } from '../core/backend';
import { moveGuest } from '../core/guestMoves';
import { tripWords } from '../planner/words/tripWords';
import { tripLimit } from '../trips/tripLimit';
import { tripsOf } from '../trips/trips';
import { accountsOf } from './accounts';

/** Moves what a guest has planned into the account that its phone has signed in to. */
export function linkGuest(backend: Backend, guestToken: string, account: Account): GuestLink {
  const accounts = accountsOf(backend);
  const trips = tripsOf(backend);
  const guest = accounts.findToken(guestToken);
  if (!guest?.user.anonymous) return { outcome: 'no_guest', guest_consumed: false };

  const kept = trips.ofOwner(guest.id, 'user_trip');
  const limit = tripLimit(account.user);
  const room = limit === null ? Infinity : limit - trips.ofOwner(account.id, 'user_trip').length;
  if (kept.length > room) {
    return {
      outcome: 'merge_blocked',
      message: tripWords(account.user.preferred_language ?? undefined).say('no_room', {
        count: kept.length,
      }),
      guest_consumed: false,
    };
  }
  return backend.database.together(() => {
    moveGuest(backend, guest.id, account.id);
    const moved = trips.ofOwner(guest.id, 'user_trip');
    for (const trip of [...trips.ofOwner(guest.id, 'trip'), ...moved]) {
      const record =
        trip.kind === 'user_trip' ? { ...trip.record, user_id: account.id } : trip.record;
      trips.put({ ...trip, owner: account.id, record });
    }
    const { preferred_currency } = guest.user;
    if (preferred_currency && !account.user.preferred_currency)
      accounts.update(account.id, { preferred_currency });
    accounts.closeGuest(guest.id);
    return { outcome: 'merged', guest_consumed: true, moved_trip_count: moved.length };
  });
}
