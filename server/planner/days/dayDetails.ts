import { clockOf, closedWeekdays, windowsOn } from '../guide/openHours';
import { holidayNote } from '../guide/season';
import type { OwnNote } from '../reading/ownPlan/ownPlan.types';
import { inWords } from '../words/inWords';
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

/** Of a stop that the traveller has planned. */
export const closedNow = 'Our guide says that it is closed at this hour, so check before you go.';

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
      const way = `It takes some ${minutes} minutes by ${travel}.`;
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

export function whereToEat(meal: Meal, before?: DayPlace): string {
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
    if (!isOpen) return closedNow;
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
