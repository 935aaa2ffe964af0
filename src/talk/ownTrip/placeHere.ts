import { resolveCurrentCity } from '@/core/location/currentCity';
import type { CommandMatch } from '@/records/voiceCommand';
import { metresBetween, positionOf } from '@/trips/facts/position';

import type { CommandContext } from '../commands/command.types';
import { dayNow } from '../offline/nextStop';
import { positionNow } from '../offline/positionNow';
import { findOwnDay, findToday } from './ownDay';
import { ownTripTexts } from './ownTripTexts';
import type { Teller } from './teller.types';

/** From farther away, somebody only sees a place. */
const AT_METRES = 150;

/** The stop of today at which the traveller stands, by its name. */
async function findStopHere(context: CommandContext, isOnline: boolean) {
  const at = context.userId ? await positionNow() : null;
  const own = at && (await findOwnDay(await findToday(context, isOnline), context, isOnline));
  if (!own) return undefined;
  const [nearest] = (own.day.destinations ?? [])
    .flatMap((stop) => {
      const place = positionOf(stop);
      return place ? [{ name: stop.name, metres: metresBetween(at, place) }] : [];
    })
    .sort((one, other) => one.metres - other.metres);
  if (nearest && nearest.metres <= AT_METRES) return nearest.name;
  // A garden has its middle farther away.
  return dayNow(own.trip, own.number, { at }).current?.name;
}

/** "Where are we?": the stop and the town. */
export const tellHere: Teller = async ({ context, isOnline }) => {
  const at = await positionNow();
  if (!at) return null;
  const stop = await findStopHere(context, isOnline).catch(() => undefined);
  const place = [stop, await resolveCurrentCity(at)].filter(Boolean).join(', ');
  return place ? () => ownTripTexts.t('own_trip.here', { place }) : null;
};

/** "Tell me about this place" with the name of that place. Elsewhere the request stays open. */
export async function withPlaceHere(
  match: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandMatch> {
  const { own, destination = 'here', ...args } = match.args ?? {};
  if (own !== 'here') return match;
  const name = await findStopHere(context, isOnline).catch(() => undefined);
  return { ...match, args: { ...args, destination: name ?? destination } };
}
