import { orElse } from './words/kindsOf';
import type { Step } from './net/listen';
import type { NamedPlace } from './words/placeNames';
import { stopsOn } from './seenPlan';
import type { Token } from './tokens/token';
import { nameOfDoing } from './tokens/doings';
import type { What } from '../order';
import { nameAt } from './names';
import type { Said } from './said';

interface Sought {
  /** The days on which it stands, where that is said. */
  on?: number[] | null;
  /** The days on which it shall be, and isn't yet. */
  to?: number[] | null;
  /** It needn't be in the plan: "a museum" is another one. */
  isNew?: boolean;
  /** Each of several is named: "the viewpoints in the evening". */
  isEach?: boolean;
}

const whole: Record<string, What> = {
  lunch: { meal: 'lunch' },
  dinner: { meal: 'dinner' },
  tables: { kind: 'table', all: true },
  all: { kind: 'stop', all: true },
  stop: { kind: 'stop' },
};

const placeOf = ({ key, name }: { key: string; name: string }): What => ({ place: { key, name } });

/** The stops of the plan that a kind can mean. */
function standing({ value }: Token, { on, to }: Sought, { plan }: Said) {
  const kind = value as string;
  const such = (one = kind) => stopsOn(plan, null).filter(({ stop }) => stop.kinds.includes(one));
  const all = such().length ? such() : such(orElse(kind));
  const near = on ?? (to ? undefined : plan.noteOn);
  const there = near ? all.filter(({ day }) => near.includes(day)) : all;
  const away = to ? there.filter(({ day }) => !to.includes(day)) : there;
  return [away, there, all].find(({ length }) => length) ?? [];
}

/** "The museum" is the one of the plan, or has to be asked for where there are several. */
function ofKind(at: number, isOwn: boolean, sought: Sought, said: Said): What[] {
  const token = said.words[at];
  const kind = token.value as string;
  const { isNew, isEach } = sought;
  const isThe = isOwn || !!token.isThe;
  if (isNew && !isThe) return [{ kind }];
  const some = standing(token, sought, said);
  if (token.is === 'kinds' && isEach && some.length) return some.map(({ stop }) => placeOf(stop));
  if (token.is === 'kinds' || (!isThe && !token.isA)) return [{ kind, all: true }];
  if (!isThe) return some.slice(-1).map(({ stop }) => placeOf(stop));
  // "Put the museum back"
  const gone = (said.plan.gone ?? []).filter(({ stop }) => stop.kinds.includes(kind)).slice(0, 1);
  const found = some.length ? some : gone;
  if (found.length === 1) return [placeOf(found[0].stop)];
  if (found.length)
    said.questions.push({
      ask: 'which',
      said: token.said,
      at,
      of: found.map(({ stop: { key, name }, day }) => ({ key, name, day })),
    });
  return [{ kind }];
}

export const isClass = ({ is, isDone, value }: Token): boolean =>
  !!isDone && (is === '?' || is === 'dish' || (is === 'kind' && /^(?:bar|cafe)$/.test(`${value}`)));

/** "We're tired, drop the last stop": on a trip under way, it is today's. */
export function nowOn({ today, days }: Said['plan']): number[] | null {
  const now = days.findIndex(({ date, stops }) => date === today && stops.length > 0);
  return now < 0 ? null : [now];
}

type Picked = { kind: string; nth?: number; count?: number };

/** "The second stop", "two museums": of those that are planned, the last ones. */
export function picked(
  { kind, nth, count = 1 }: Picked,
  { isNew, on }: Sought,
  { plan }: Said,
): What[] {
  if (isNew && !nth) return Array.from({ length: count }, () => ({ kind }));
  const isSome = (kinds: string[]) =>
    kind === 'stop' ? !kinds.includes('table') : kinds.includes(kind);
  const all = stopsOn(plan, on ?? plan.noteOn ?? (nth ? nowOn(plan) : null)).filter(({ stop }) =>
    isSome(stop.kinds),
  );
  const meant = nth ? all.slice(nth > 0 ? nth - 1 : nth).slice(0, 1) : all.slice(-count);
  // What isn't there is named in the answer.
  return meant.length ? meant.map(({ stop }) => placeOf(stop)) : [{ kind, nth: nth ?? 1 }];
}

/** What some steps name, each thing once. */
export function thingsIn(steps: Step[] | undefined, said: Said, sought: Sought = {}): What[] {
  const found = (steps ?? []).flatMap((step, at, all): What[] => {
    const before = all[at - 1];
    const isOne = before === 'one';
    const nth = typeof before === 'number' ? said.words[before] : undefined;
    if (step === 'stop' && /^(?:ordinal|figure)$/.test(nth?.is ?? ''))
      return picked({ kind: 'stop', nth: nth!.value as number }, sought, said);
    if (step === 'stop' && isOne) return picked({ kind: 'stop' }, sought, said);
    if (typeof step === 'string') return whole[step] ? [whole[step]] : [];
    const token = said.words[step];
    // "A cooking class": no guide has it, and it stands in the plan as they call it.
    if (token && isClass(token) && sought.isNew)
      return [placeOf({ key: '', name: nameOfDoing(said.words, step) })];
    if (!token || (all.indexOf(step) < at && token.is === 'pick')) return [];
    switch (token.is) {
      case 'place':
        return [placeOf(token.value as NamedPlace)];
      case 'pick':
        return (token.value as Picked[]).flatMap((one) =>
          picked(isOne ? { kind: one.kind } : one, sought, said),
        );
      case 'meal':
        return [{ meal: token.value as 'lunch' }];
      case 'tables':
        return [whole.tables];
      case 'kind':
      case 'kinds':
        return isOne
          ? picked({ kind: token.value as string }, sought, said)
          : ofKind(step, before === 'own', sought, said);
      case 'figure':
      case 'ordinal':
      case 'hotel':
        return [];
    }
    said.questions.push({ ask: 'word', said: nameAt(step, said) });
    return [];
  });
  return [
    ...new Map(found.map((one, at) => ['kind' in one ? at : JSON.stringify(one), one])).values(),
  ];
}
