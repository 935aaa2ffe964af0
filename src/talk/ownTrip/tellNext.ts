import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import type { Position } from '@/platform/location/location.types';
import { localToday } from '@/trips/facts/tripDates';

import { dayTexts } from '../offline/dayTexts';
import { nextStopOf } from '../offline/nextStop';
import { dateInWords } from './dateInWords';
import { findOwnDay } from './ownDay';
import { ownTripTexts } from './ownTripTexts';
import { findNextDay, type OwnDay } from './ownTrips';
import type { Teller } from './teller.types';

/** An older position says nothing about where somebody is now. */
const RECENT_MS = 120_000;
const PATIENCE_MS = 3000;
/** "And then?" goes on from an answer that was given so lately. */
const TALK_MS = 10 * 60_000;

let told: { own: OwnDay; stopKey: string; at: number } | null = null;
session.onLeaving('account', { forget: () => void (told = null) });

/** Where the traveller is, where the phone may say so. Nobody is asked for it here. */
export async function positionNow(): Promise<Position | null> {
  if ((await location.permission()) !== 'granted') return null;
  return (
    (await location.lastKnown(RECENT_MS)) ?? (await location.current({ timeoutMs: PATIENCE_MS }))
  );
}

function write(own: OwnDay, next: NonNullable<ReturnType<typeof nextStopOf>>): string {
  if (own.date !== localToday())
    return ownTripTexts.t('own_trip.next_on', { ...next, date: dateInWords(own.date) });
  return dayTexts.t(`offline_day.${next.isFirst ? 'first' : 'next'}`, { ...next });
}

/** What comes next: today, or else on the next day of a trip. */
export const tellNext =
  (goesOn: boolean): Teller =>
  async ({ date, context, isOnline }) => {
    const before = goesOn && told && clock.now() - told.at < TALK_MS ? told : null;
    const today = before?.own ?? (await findOwnDay(date, context, isOnline));
    let own = today;
    const known = before ? { after: before.stopKey } : { at: await positionNow() };
    let next = own ? nextStopOf(own.trip, own.number, known) : undefined;
    if (!next && !before) {
      own = await findNextDay(context, isOnline);
      next = own ? nextStopOf(own.trip, own.number) : undefined;
    }
    told = own && next ? { own, stopKey: next.stopKey, at: clock.now() } : null;
    if (own && next) return () => write(own, next);
    return today ? () => ownTripTexts.t('own_trip.nothing_left') : null;
  };
