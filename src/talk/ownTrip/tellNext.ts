/*
 * Tells the next stop and remembers it for ten minutes, so that a follow-up can go on from there.
 * Without a recent answer, the day asked about is looked up and the traveller's position is used
 * to find what is next. If that day has nothing to tell, the next day of a trip is tried.
 */
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { joinSentences } from '@/wording/joinSentences';

import { dayTexts } from '../offline/dayTexts';
import { type DayNow, dayNow, nextStopOf, tellLeaving, tellNextStop } from '../offline/nextStop';
import { positionNow } from '../offline/positionNow';
import { dateInWords } from './dateInWords';
import { findOwnDay } from './ownDay';
import { ownTripTexts } from './ownTripTexts';
import { findNextDay, type OwnDay } from './ownTrips';
import { planCuesIn } from './planCues';
import type { Teller } from './teller.types';

/** "And then?" goes on from an answer that was given so lately. */
const TALK_MS = 10 * 60_000;

let told: { own: OwnDay; stopKey: string; at: number } | null = null;
// The remembered day belongs to one account and would otherwise be carried over into the next.
session.onLeaving('account', { forget: () => void (told = null) });

function write(own: OwnDay, today: string, { current, next }: DayNow): string {
  // The next stop of another day is told with its date, and without what is on now.
  if (next && own.date !== today) {
    const day = { ...next, date: dateInWords(own.date) };
    return joinSentences([ownTripTexts.t('own_trip.next_on', day), tellLeaving(next)]);
  }
  const now = current && dayTexts.t('offline_day.now', { ...current });
  return joinSentences([now, next && tellNextStop(next)]);
}

/** What comes next, and before it what is on where "now" is asked about: today, or else on the next day of a trip. */
export const tellNext =
  (goesOn: boolean): Teller =>
  async ({ said, date, today, context, isOnline }) => {
    const before = goesOn && told && clock.now() - told.at < TALK_MS ? told : null;
    const asked = before?.own ?? (await findOwnDay(date, context, isOnline));
    let own = asked;
    const known = before ? { after: before.stopKey } : { at: await positionNow() };
    let { current, next } = own ? dayNow(own.trip, own.number, known) : {};
    if (!planCuesIn(said).now) current = undefined;
    // A follow-up doesn't jump to another day: after the last stop it ends in nothing_left.
    if (!next && !current && !before) {
      own = await findNextDay(today, context, isOnline);
      next = own ? nextStopOf(own.trip, own.number) : undefined;
    }
    // Where both are told, next is the one to remember, or else "And then?" would tell it again.
    // With neither, the memory is cleared.
    const last = next ?? current;
    told = own && last ? { own, stopKey: last.stopKey, at: clock.now() } : null;
    if (own && last)
      return Object.assign(() => write(own, today, { current, next }), { place: last.name });
    return asked ? () => ownTripTexts.t('own_trip.nothing_left') : null;
  };
