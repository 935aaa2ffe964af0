import { clockOf, closedWeekdays, windowsOn } from '../guide/openHours';
import { areaOf } from '../guide/placeRecord';
import type { DayTrip } from '../guide/places.types';
import { holidayNote } from '../guide/season';
import { inWords } from '../words/inWords';
import { english, type TripWords } from '../words/tripWords';
import type { OwnNote } from '../reading/ownPlan/ownPlan.types';
import type { DayPlace, Meal } from './dayTask.types';
import { fittingTips } from './fittingTips';
import type { TimedItem } from './orderDay';
import type { StayDay } from './planStay';

const weekdayNames = {
  mon: 'Mondays',
  tue: 'Tuesdays',
  wed: 'Wednesdays',
  thu: 'Thursdays',
  fri: 'Fridays',
  sat: 'Saturdays',
  sun: 'Sundays',
};

export const escapeHtml = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

/** "Greenwich Park" for "Greenwich Park and the Royal Observatory", but "Victoria and Albert Museum". */
const shortName = (name: string) => /^(.+ .+?)(?:: | and |, )/.exec(name)?.[1] ?? name;

/** A text that can be said in any of the languages. */
type Said = (words: TripWords) => string;

/** The quarter of the day and what one goes there for. */
export function dayName(stay: StayDay, taken: Set<string>): Said {
  const sights = stay.items.flatMap(({ what }) =>
    what.type === 'sight' || what.type === 'area' ? [what.place] : [],
  );
  const away = stay.items.find(({ what }) => what.type === 'day_trip')?.what;
  const known = [...sights]
    .sort((a, b) => rankOf(stay, a) - rankOf(stay, b))
    .map(({ name }) => shortName(name));
  const own = stay.items.flatMap(({ what }) => (what.type === 'own' ? [what.name] : []));
  const names = known.length > 0 ? known : own;
  const areas = sights.map((place) => areaOf(stay.city, place)).filter((area) => area !== null);
  const quarter = areas.find((area, at) => areas.indexOf(area) !== at && !taken.has(area));
  const inQuarter = names.find((name) => quarter && !sharesWord(name, quarter));
  const { city } = stay.city;
  const options: Said[] = [
    ...(away?.type === 'day_trip'
      ? [
          (words: TripWords) =>
            words.say(`by_${away.place.travel}`, { place: outing(away.place, words) }),
        ]
      : []),
    ...(quarter && inQuarter ? [pair([quarter.split(' and ')[0]!, inQuarter])] : []),
    ...(names.length > 1 ? [pair(names.slice(0, 2)), pair(names.slice(-2))] : names.map(alone)),
    (words) => words.say('own_pace', { place: words.place(city) }),
  ];
  const name: Said =
    options.find((option) => !taken.has(option(english))) ??
    ((words) => words.say('free_day', { place: words.place(city), number: taken.size }));
  taken.add(name(english));
  if (quarter) taken.add(quarter);
  return name;
}

const rankOf = ({ city }: StayDay, { id }: { id: number }) =>
  city.sights.findIndex((sight) => sight.id === id);

/** "Sintra and Pena Palace" for "Sintra: Pena Palace" */
const outing = ({ name }: DayTrip, words: TripWords) => words.list(name.split(': '));

const alone =
  (name: string): Said =>
  () =>
    name;

/** Two names with one "and" between them at most. */
const pair =
  (names: string[]): Said =>
  (words) =>
    names.some((name) => / and /.test(name)) ? names.join(', ') : words.list(names);

const sharesWord = (name: string, quarter: string) =>
  quarter.split(/[ -]/).some((word) => word.length > 3 && name.includes(word));

export function daySummary(stay: StayDay, words: TripWords): string {
  if (stay.kind === 'journey') {
    return words.say('on_the_way', { place: words.place(stay.city.city) });
  }
  if (stay.kind === 'home') return words.say('sentence', { text: words.say('way_home', {}) });
  const names = stay.items.flatMap(({ what }) =>
    what.type === 'break' || what.type === 'restaurant'
      ? []
      : [what.type === 'own' ? what.name : shortName(what.place.name)],
  );
  const sights = words.list(names);
  const light = words.say('light_day', {});
  const day = stay.kind !== 'light' ? sights : sights ? `${light}: ${sights}` : light;
  const table = stay.items.find(({ what }) => what.type === 'restaurant')?.what;
  if (table?.type !== 'restaurant') return words.say('sentence', { text: day });
  const { name } = table.place;
  const text = day ? words.say(`${table.meal}_at`, { day, table: name }) : name;
  return words.say('sentence', { text });
}

const mealNames = { lunch: 'Lunch', dinner: 'Dinner' };

/** What to know on the way: a title and sentences. What a place is like stands with the place. */
function about(
  { what, from }: TimedItem<DayPlace>,
  before: DayPlace | undefined,
  stay: StayDay,
): string[] {
  switch (what.type) {
    case 'sight':
      return [what.place.name, fittingTips(what.place, { ...stay, from }) || what.place.summary];
    case 'day_trip': {
      const { travel, travel_minutes: minutes, name, food } = what.place;
      const tips = fittingTips(what.place, { ...stay, from: from - minutes });
      const way = `Leave at about ${clockOf(from - minutes)}: it takes some ${minutes} minutes by ${travel}.`;
      return [name, way, tips, food ?? ''];
    }
    case 'area':
      return [`A walk in ${what.place.name}`, what.place.summary];
    case 'restaurant': {
      const { name, cuisine } = what.place;
      return [`${mealNames[what.meal]} at ${name}`, `${cuisine}.`];
    }
    case 'own':
      return [what.name];
    case 'break':
      return [mealNames[what.meal], whereToEat(what.meal, before)];
  }
}

function whereToEat(meal: Meal, before: DayPlace | undefined): string {
  if (meal === 'dinner') return 'No table is planned tonight: eat where you like it.';
  if (before?.type === 'day_trip') return 'Have it there, before the way back.';
  if (before?.type === 'sight' && before.place.food) return before.place.food;
  return before && 'place' in before
    ? `Eat where you like it, around ${before.place.name}.`
    : 'Eat where you like it, near your hotel.';
}

/** Without dates the traveller picks the weekday, so the plan says which ones not to pick. */
function closedText({ what, from }: TimedItem<DayPlace>, stay: StayDay): string {
  if (stay.kind === 'own' && 'place' in what && 'hours' in what.place) {
    const isOpen = windowsOn(what.place, stay.day).some(([open, to]) => open <= from && from < to);
    if (!isOpen) return 'Our guide says that it is closed at this hour, so check before you go.';
  }
  if (stay.day.date || (what.type !== 'sight' && what.type !== 'day_trip')) return '';
  const closed = closedWeekdays(what.place).map((day) => weekdayNames[day]);
  return closed.length > 0 ? `Not open on ${inWords(closed)}.` : '';
}

const isMeal = ({ type }: DayPlace) => type === 'break' || type === 'restaurant';

const note = (text: string) => `<p>${escapeHtml(text)}</p>`;

/** What the traveller has noted comes first, or at its hour when it has one. */
export function inOrder(notes: OwnNote[], entries: { from: number; html: string }[]): string {
  const timed = notes.flatMap(({ text, from }) =>
    from === null ? [] : [{ from, html: note(text) }],
  );
  const first = notes.filter(({ from }) => from === null).map(({ text }) => note(text));
  const all = [...timed, ...entries].sort((a, b) => a.from - b.from);
  return [...first, ...all.map(({ html }) => html)].join('');
}

export function dayDetails(stay: StayDay): string {
  const entries = stay.items.map((item, at) => {
    const before = stay.items.slice(0, at).findLast(({ what }) => !isMeal(what));
    const [title, ...texts] = about(item, before?.what, stay);
    const heading = `${clockOf(item.from)}–${clockOf(item.to)} ${title}`;
    const text = [item.remark && `${item.remark}.`, ...texts, closedText(item, stay)]
      .filter(Boolean)
      .join(' ');
    const html = `<p><strong>${escapeHtml(heading)}</strong> ${escapeHtml(text)}</p>`;
    return { from: item.from, html };
  });
  const light = `The sights of ${stay.city.city} that we can vouch for are on your other days, so this one is left easy on purpose.`;
  const notes = [
    holidayNote(stay.city, stay.day),
    stay.kind === 'light' ? light : null,
    stay.kind === 'journey' ? 'The day belongs to the journey: arrive, eat and sleep.' : null,
    stay.kind === 'home' ? 'Too little time is left for sights: eat, pack and set out.' : null,
  ];
  return (
    notes
      .filter((text) => text !== null)
      .map(note)
      .join('') + inOrder(stay.own?.notes ?? [], entries)
  );
}
