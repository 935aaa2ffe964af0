import { clockOf, closedWeekdays } from './openHours';
import type { TimedItem } from './orderDay';
import { areaOf } from './placeRecord';
import type { DayPlace } from './planCityDay';
import type { StayDay } from './planStay';

const weekdayNames = {
  mon: 'Monday',
  tue: 'Tuesday',
  wed: 'Wednesday',
  thu: 'Thursday',
  fri: 'Friday',
  sat: 'Saturday',
  sun: 'Sunday',
};

export const escapeHtml = (text: string) =>
  text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

const spanOf = (item: TimedItem<DayPlace>) => `${clockOf(item.from)}–${clockOf(item.to)}`;

const list = (names: string[]) =>
  names.length < 2 ? (names[0] ?? '') : `${names.slice(0, -1).join(', ')} and ${names.at(-1)}`;

const shortName = (name: string) => name.split(/: | and |, /)[0]!;

/** The quarter of the day and what one goes there for. */
export function dayName(stay: StayDay, taken: Set<string>): string {
  const sights = stay.items.flatMap(({ what }) =>
    what.type === 'sight' || what.type === 'area' ? [what.place] : [],
  );
  const away = stay.items.find(({ what }) => what.type === 'day_trip')?.what;
  const rank = (id: number) => stay.city.sights.findIndex((sight) => sight.id === id);
  const names = [...sights]
    .sort((a, b) => rank(a.id) - rank(b.id))
    .map(({ name }) => shortName(name));
  const areas = sights.map((place) => areaOf(stay.city, place)).filter((area) => area !== null);
  const quarter = areas.find((area, at) => areas.indexOf(area) !== at && !taken.has(area));
  const inQuarter = names.find((name) => quarter && !sharesWord(name, quarter));
  const options = [
    ...(away?.type === 'day_trip'
      ? [`${away.place.name.replace(': ', ' and ')} by ${away.place.travel}`]
      : []),
    ...(quarter && inQuarter ? [`${quarter.split(' and ')[0]} and ${inQuarter}`] : []),
    ...(names.length > 1 ? [list(names.slice(0, 2)), list(names.slice(-2))] : names),
    `${stay.city.city} at your own pace`,
  ];
  const name =
    options.find((option) => !taken.has(option)) ??
    `Another free day in ${stay.city.city} (${taken.size})`;
  taken.add(name);
  if (quarter) taken.add(quarter);
  return name;
}

const sharesWord = (name: string, quarter: string) =>
  quarter.split(/[ -]/).some((word) => word.length > 3 && name.includes(word));

export function daySummary(stay: StayDay): string {
  const names = stay.items.flatMap(({ what }) =>
    what.type === 'break' || what.type === 'restaurant' ? [] : [what.place.name],
  );
  const table = stay.items.find(({ what }) => what.type === 'restaurant')?.what;
  const meal = table?.type === 'restaurant' ? `, with ${table.meal} at ${table.place.name}` : '';
  if (stay.kind === 'light') {
    return `A light day with time of your own${names.length > 0 ? `: ${list(names)}` : ''}${meal}.`;
  }
  return `${list(names)}${meal}.`;
}

function paragraph(item: TimedItem<DayPlace>, stay: StayDay): string {
  const { what } = item;
  const said = (title: string, ...texts: (string | undefined)[]) =>
    `<p><strong>${spanOf(item)} ${escapeHtml(title)}</strong><br>${escapeHtml(texts.filter(Boolean).join(' '))}</p>`.replace(
      '<br>',
      ' ',
    );
  switch (what.type) {
    case 'sight':
      return said(what.place.name, what.place.summary, what.place.tips, closedText(item, stay));
    case 'day_trip': {
      const { travel, travel_minutes, name, summary, tips, food } = what.place;
      const way = `Leave at about ${clockOf(item.from - travel_minutes)}; it takes some ${travel_minutes} minutes by ${travel}.`;
      return said(name, way, summary, tips, food, closedText(item, stay));
    }
    case 'area':
      return said(`A walk in ${what.place.name}`, what.place.summary);
    case 'restaurant': {
      const meal = what.meal === 'lunch' ? 'Lunch' : 'Dinner';
      return said(`${meal} at ${what.place.name}`, `${what.place.cuisine}.`, what.place.summary);
    }
    case 'break':
      return said(
        what.meal === 'lunch' ? 'Lunch' : 'Dinner',
        what.meal === 'lunch'
          ? 'Eat wherever you are by then.'
          : 'An evening without a table booked.',
      );
  }
}

/** Without dates the traveller picks the weekday, so the plan says which ones not to pick. */
function closedText({ what }: TimedItem<DayPlace>, stay: StayDay): string | undefined {
  if (stay.day.date || (what.type !== 'sight' && what.type !== 'day_trip')) return undefined;
  const closed = closedWeekdays(what.place).map((day) => `${weekdayNames[day]}s`);
  return closed.length > 0 ? `Not open on ${list(closed)}.` : undefined;
}

export function dayDetails(stay: StayDay): string {
  const light =
    stay.kind === 'light'
      ? `<p>The sights of ${escapeHtml(stay.city.city)} that we can vouch for are on your other days, so this one is left easy on purpose.</p>`
      : '';
  return light + stay.items.map((item) => paragraph(item, stay)).join('');
}
