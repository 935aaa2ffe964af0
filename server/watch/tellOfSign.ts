import { accountsOf } from '../accounts/accounts';
import type { Backend } from '../core/backend';
import { notificationsOf } from '../notifications/notifications';
import type { TripWords } from '../planner/words/tripWords';
import { type Sign, watchingOf } from './watching';

const LATE_MS = 2 * 60_000;

/** "18:20", with the day where that isn't today. */
function timeFor({ language }: TripWords, at: number, now: number, timeZone: string): string {
  const dayOf = (time: number) =>
    new Intl.DateTimeFormat(`${language}-u-nu-latn`, {
      day: 'numeric',
      month: 'short',
      timeZone,
    }).format(time);
  const time = new Date(at).toLocaleTimeString('en-GB', {
    hour: '2-digit',
    minute: '2-digit',
    timeZone,
  });
  return dayOf(at) === dayOf(now) ? time : `${dayOf(at)}, ${time}`;
}

interface About {
  tripId: number;
  /** Who has sent it. */
  name: string;
  trip: (words: TripWords) => string;
}

/**
 * Tells others of a sign. Phones say of every notice that it comes just now: one that was long on its
 * way names its time.
 */
export function tellOfSign(
  backend: Backend,
  readers: readonly number[],
  sign: Sign,
  { tripId, name, trip }: About,
): void {
  const data = { screen: 'watch', watch_token: watchingOf(backend).tokenOf(tripId) };
  const [made, now] = [Date.parse(sign.recorded_at), backend.now()];
  for (const reader of readers) {
    const timeZone = accountsOf(backend).get(reader)?.timeZone;
    const time = (words: TripWords) =>
      timeZone && now - made > LATE_MS ? timeFor(words, made, now, timeZone) : null;
    notificationsOf(backend).add(reader, {
      title: (words) => words.say(`${sign.kind}_alert`, { name }),
      body: (words) => [trip(words), time(words)].filter(Boolean).join(' · '),
      data,
      madeAt: sign.recorded_at,
    });
  }
}
