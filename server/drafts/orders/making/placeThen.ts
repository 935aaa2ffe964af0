import type { Place } from '../order';
import { namedIn, type NamedPlace } from '../placeNames';
import type { Token } from '../token';
import { plannedSo } from './plannedSo';
import type { Told } from './whatsOf';

/** "A Christmas market on Saturday" is the one of the town in which they are then. */
export function placeThen(token: Token, told: Told): Place {
  const { said, value } = token;
  const { message, plan } = told;
  const planned = plannedSo(token, plan);
  if (planned) return planned;
  const since = message.findLastIndex(({ is }) => is === '|');
  const days = message.flatMap((one, at) =>
    at > since && one.is === 'days' ? (one.value as number[]) : [],
  );
  const [town, ...more] = new Set(days.map((day) => plan.days[day]!.town));
  return (town && !more.length && namedIn(town, plan, said)) || (value as NamedPlace);
}
