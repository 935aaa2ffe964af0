import { holidayOn } from '../guide/season';
import type { OwnNote } from '../reading/ownPlan/ownPlan.types';
import { say, town, type Said } from '../words/said';
import { dietNotes, needsAsking } from './dietNotes';
import type { Entry, NoteEntry, StopEntry, TextEntry } from './entry.types';
import type { PlannedStop } from './plan.types';
import type { StayDay } from './planDays';
import { workNote } from './workingDay';

type Item = StayDay['items'][number];
/** The entries of a day before it is stored. */
type PlannedEntry = Entry<PlannedStop>;

export const note = (...said: Said[]): NoteEntry => ({ is: 'note', said, from: null, to: null });

/** What the traveller has noted comes first, or at its hour when it has one. */
export function withOwnNotes(
  notes: OwnNote[] = [],
  entries: Exclude<PlannedEntry, NoteEntry>[],
): PlannedEntry[] {
  const texts = notes.map(({ text, from, behind }): TextEntry => {
    const at = from ?? (behind === undefined ? null : behind + 1);
    return { is: 'text', text, from: null, to: null, ...(at !== null && { at }) };
  });
  return inPlace([...texts, ...entries.toSorted((a, b) => a.from! - b.from!)]);
}

/** The entries with what is noted for an hour at its place among them. */
export function inPlace<Stop>(entries: Entry<Stop>[]): Entry<Stop>[] {
  const hourOf = (entry: Entry<Stop>) => (entry.is === 'text' ? entry.at : undefined) ?? null;
  const noted = entries.filter((entry) => hourOf(entry) !== null);
  return noted
    .sort((one, other) => hourOf(one)! - hourOf(other)!)
    .reduce(
      (all, entry) => {
        const next = all.findIndex(({ from }) => from !== null && from >= hourOf(entry)!);
        const last = all.findLastIndex((one) => (one.from ?? hourOf(one)) !== null);
        return all.toSpliced(next < 0 ? last + 1 : next, 0, entry);
      },
      entries.filter((entry) => hourOf(entry) === null),
    );
}

/** What there is to say of the day as a whole. */
function notesOn(stay: StayDay): Said[] {
  const { city, day, kind, tooSteep, leftOut = [], easyBecause, works, items, diets } = stay;
  const holiday = holidayOn(city, day);
  const place = town(city.city);
  const isAsking = items.some(({ what }) => needsAsking(what, diets));
  return [
    holiday && say(`holiday_${holiday}`),
    tooSteep && say('steep_left_out', { places: { all: tooSteep } }),
    ...leftOut.map((one) => say(`left_out_${one.why}`, { place: one.place })),
    easyBecause === 'seen' && say('easy_on_purpose', { place }),
    easyBecause === 'unsuited' && say('easy_by_wish', { place }),
    kind === 'journey' && !stay.isOvernight && say('journey_day'),
    kind === 'home' && !works && say('home_day'),
    kind === 'occasion' && say('occasion_note'),
    stay.isEveningTaken && say('evening_taken'),
    works && workNote(works, kind === 'home'),
    ...(isAsking ? dietNotes(diets) : []),
  ].filter((said) => !!said);
}

function stopEntry({ what, from, to, remark }: Item, stop: PlannedStop): StopEntry<PlannedStop> {
  return {
    is: 'stop',
    stop,
    from,
    to,
    ...(what.type === 'restaurant' && what.meal && { meal: what.meal }),
    ...(what.type === 'own' && typeof what.name === 'object' && { called: what.name }),
    ...(remark && { remark }),
  };
}

/** What a day in a city consists of. `stopOf` has the stops of its items. */
export function stayEntries(stay: StayDay, stopOf: Map<Item, PlannedStop>): PlannedEntry[] {
  const entries = stay.items.map((item) => {
    const { what, from, to } = item;
    return what.type === 'break'
      ? { is: 'meal' as const, meal: what.meal, from, to }
      : stopEntry(item, stopOf.get(item)!);
  });
  return [...notesOn(stay).map((said) => note(said)), ...withOwnNotes(stay.own?.notes, entries)];
}
