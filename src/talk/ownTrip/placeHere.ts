import type { CommandMatch } from '@/records/voiceCommand';
import { metresBetween, positionOf } from '@/trips/facts/position';

import type { CommandContext } from '../commands/command.types';
import { dayNow } from '../offline/nextStop';
import { findOwnDay, findToday } from './ownDay';
import { positionNow } from './tellNext';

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
