import { suitsDiets } from '../guide/diets';
import { clockOf, closedWeekdays, otherWeekdays, weekdays, windowsOn } from '../guide/openHours';
import { holidayOn } from '../guide/season';
import type { DayTrip, Sight, Weekday } from '../guide/places.types';
import type { OwnNote } from '../reading/ownPlan/ownPlan.types';
import type { TripWords } from '../words/tripWords';
import type { DayPlace } from './dayTask.types';
import { dietNotes, needsAsking } from './dietNotes';
import { fittingTips } from './fittingTips';
import { withFreeTime } from './freeTime';
import { whereToEat } from './mealTexts';
import type { TimedItem } from './orderDay';
import type { StayDay } from './planDays';
import { wayOut } from './wayOut';
import { workNote } from './workingDay';

export const escapeHtml = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

/** What to know on the way: a title and sentences. What a place is like stands with the place. */
function about(
  { what, from }: TimedItem<DayPlace>,
  before: DayPlace | undefined,
  stay: StayDay,
  words: TripWords,
): string[] {
  switch (what.type) {
    case 'sight':
      return [what.place.name, fittingTips(what.place, { ...stay, from }) || what.place.summary];
    case 'day_trip': {
      const { travel, travel_minutes: minutes, name, food } = what.place;
      const tips = fittingTips(what.place, { ...stay, from: from - minutes });
      const way = words.say('way_out', { minutes, by: words.say(`going_by_${travel}`, {}) });
      return [name, way, tips, food && suitsDiets(food, stay.diets) ? food : ''];
    }
    case 'area':
      return [words.say('walk_in', { place: what.place.name }), what.place.summary];
    case 'restaurant': {
      const { name, cuisine } = what.place;
      return [words.say(`table_${what.meal}`, { table: name }), `${cuisine}.`];
    }
    case 'own':
      return [what.name];
    case 'break':
      return [words.say(`meal_${what.meal}`, {}), whereToEat(what.meal, words, before, stay.diets)];
  }
}

/** Without dates the traveller picks the weekday, so the plan says which ones not to pick. */
export function weekdaysText(place: Sight | DayTrip, from: number, to: number, words: TripWords) {
  const say = (key: 'closed_on' | 'other_hours_on', found: Weekday[]) => {
    const days = found.map((day) => {
      const name = words.weekday(weekdays.indexOf(day) + 1);
      return words.language === 'en' ? `${name}s` : name;
    });
    return days.length > 0 ? words.say(key, { days: words.list(days) }) : '';
  };
  const others = 'travel' in place ? otherWeekdays(place, from, to) : [];
  return [say('closed_on', closedWeekdays(place)), say('other_hours_on', others)]
    .filter(Boolean)
    .join(' ');
}

function closedText(
  { what, from, to }: TimedItem<DayPlace>,
  stay: StayDay,
  words: TripWords,
): string {
  if (stay.kind === 'own' && 'place' in what && 'hours' in what.place) {
    const isOpen = windowsOn(what.place, stay.day).some(
      ([open, close]) => open <= from && from < close,
    );
    if (!isOpen) return words.say('closed_now', {});
  }
  if (stay.day.date || (what.type !== 'sight' && what.type !== 'day_trip')) return '';
  return weekdaysText(what.place, from, to, words);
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

export function dayDetails(stay: StayDay, words: TripWords): string {
  const entries = stay.items.map((item, at) => {
    const before = stay.items.slice(0, at).findLast(({ what }) => !isMeal(what));
    const [title, ...texts] = about(item, before?.what, stay, words);
    const heading = `${clockOf(item.from)}–${clockOf(item.to)} ${title}`;
    const text = [item.remark && `${item.remark}.`, ...texts, closedText(item, stay, words)]
      .filter(Boolean)
      .join(' ');
    const html = `<p><strong>${escapeHtml(heading)}</strong> ${escapeHtml(text)}</p>`;
    return { item, from: item.from, to: item.to, html };
  });
  const told = withFreeTime(entries, words, ({ item }) => wayOut(item, stay.items) ?? 0, stay);
  const holiday = holidayOn(stay.city, stay.day);
  const place = words.place(stay.city.city);
  const notes = [
    holiday && words.say(`holiday_${holiday}`, {}),
    stay.tooSteep ? words.say('steep_left_out', { places: words.list(stay.tooSteep) }) : null,
    ...(stay.leftOut ?? []).map(({ place, why }) => words.say(`left_out_${why}`, { place })),
    stay.easyBecause === 'seen' ? words.say('easy_on_purpose', { place }) : null,
    stay.easyBecause === 'unsuited' ? words.say('easy_by_wish', { place }) : null,
    stay.kind === 'journey' && !stay.isOvernight ? words.say('journey_day', {}) : null,
    stay.kind === 'home' && !stay.works ? words.say('home_day', {}) : null,
    stay.kind === 'occasion' ? words.say('occasion_note', {}) : null,
    stay.isEveningTaken ? words.say('evening_taken', {}) : null,
    stay.works ? workNote(stay.works, stay.kind === 'home', words) : null,
    ...(stay.items.some(({ what }) => needsAsking(what, stay.diets))
      ? dietNotes(stay.diets, words)
      : []),
  ];
  return (
    notes
      .filter((text) => text !== null)
      .map(note)
      .join('') + inOrder(stay.own?.notes ?? [], told)
  );
}
