import type { Step } from '../../server/changes/read/net/listen';
import { stopsOn, type SeenPlan } from '../../server/changes/read/seenPlan';
import type { Token } from '../../server/changes/read/tokens/token';

/** A message that may go on from another one: its own words begin at `start`. */
export interface Message {
  words: Token[];
  start: number;
  plan: SeenPlan;
}

const isSame = (one: number[], other: number[]) => one.join() === other.join();

/** The words that name these days, each or all together. */
function named(days: number[], { words }: Message, places: number[]): number[] | undefined {
  const daysAt = (at: number) => words[at]!.value as number[];
  const one = places.find((at) => isSame(daysAt(at), days));
  if (one !== undefined) return [one];
  const parts = places.filter((at) => daysAt(at).every((day) => days.includes(day)));
  return new Set(parts.flatMap(daysAt)).size === days.length ? parts : undefined;
}

/** "Wednesday to Friday" names two of three days. */
function through(days: number[], { words }: Message, places: number[]): Step[] | undefined {
  const [first, last] = [days[0]!, days.at(-1)!];
  if (days.length < 3 || last - first !== days.length - 1) return undefined;
  const [from, to] = [first, last].map((day) =>
    places.find((at) => isSame(words[at]!.value as number[], [day])),
  );
  return from === undefined || to === undefined ? undefined : [from, 'through', to];
}

/** "Every day but Monday", and "from Tuesday on" */
function around(days: number[], { words, plan }: Message, places: number[]): Step[] | undefined {
  if (days.length < 2) return undefined;
  const all = [...plan.days.keys()];
  for (const at of places) {
    const own = words[at]!.value as number[];
    if (
      isSame(
        all.filter((day) => !own.includes(day)),
        days,
      )
    )
      return ['not', at];
    if (
      own.length === 1 &&
      isSame(
        all.filter((day) => day >= own[0]!),
        days,
      )
    )
      return ['since', at];
  }
  return undefined;
}

/** "On some other day": all others that are in the same town */
function otherThanOwn(days: number[], { plan }: Message, what?: string): Step[] | undefined {
  const own = stopsOn(plan, null).find(({ stop }) => stop.name === what)?.day;
  const inTown = [...plan.days.keys()].filter(
    (at) => at !== own && plan.days[at]!.town === plan.days[own ?? at]!.town,
  );
  return own !== undefined && isSame(inTown, days) ? ['other'] : undefined;
}

/** "The day after", for something that stands in the plan */
function besideOwn([day, more]: number[], { plan }: Message, what?: string): Step[] | undefined {
  const own = stopsOn(plan, null).find(({ stop }) => stop.name === what)?.day;
  if (own === undefined || more !== undefined) return undefined;
  return day === own + 1 ? ['next'] : day === own - 1 ? ['previous'] : undefined;
}

/** "On the first day, I mean the last" */
function atEdge(days: number[], { words, plan }: Message): Step[] | undefined {
  const edge = { 0: 'first', [plan.days.length - 1]: 'last' }[days.join()];
  const at = edge ? words.findLastIndex(({ is, value }) => is === 'edge' && value === edge) : -1;
  return at < 0 ? undefined : [at];
}

/** How a message says that something is meant for these days; nothing where only the plan knows it. */
export function daysIn(days: number[], message: Message, what?: string): Step[] {
  const { words, start, plan } = message;
  const all = [...words.keys()].filter(
    (at) => words[at]!.is === 'days' && Array.isArray(words[at]!.value),
  );
  const now = all.filter((at) => at >= start);
  const inTown = (town: unknown) => plan.days.flatMap((day, at) => (day.town === town ? [at] : []));
  const town = words.findIndex(({ is, value }) => is === 'town' && isSame(inTown(value), days));
  return (
    named(days, message, now) ??
    named(days, message, [...now, ...all.filter((at) => at < start)]) ??
    (town < 0 ? undefined : [town]) ??
    through(days, message, now) ??
    around(days, message, now) ??
    besideOwn(days, message, what) ??
    otherThanOwn(days, message, what) ??
    (words.some(({ is }, at) => is === 'there' && at >= start) ? ['there'] : undefined) ??
    atEdge(days, message) ??
    (words.some(({ is }) => is === 'rest') ? ['rest'] : [])
  );
}
