import { inWords } from './inWords';
import { clockOf, closedWeekdays } from './openHours';
import type { TimedItem } from './orderDay';
import { areaOf } from './placeRecord';
import type { DayPlace } from './planCityDay';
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
    ...(names.length > 1 ? [pair(names.slice(0, 2)), pair(names.slice(-2))] : names),
    `${stay.city.city} at your own pace`,
  ];
  const name =
    options.find((option) => !taken.has(option)) ??
    `Another free day in ${stay.city.city} (${taken.size})`;
  taken.add(name);
  if (quarter) taken.add(quarter);
  return name;
}

/** Two names with one "and" between them at most. */
const pair = (names: string[]) =>
  names.join(names.some((name) => / and /.test(name)) ? ', ' : ' and ');

const sharesWord = (name: string, quarter: string) =>
  quarter.split(/[ -]/).some((word) => word.length > 3 && name.includes(word));

export function daySummary(stay: StayDay): string {
  if (stay.kind === 'journey') return `A day on the way to ${stay.city.city}.`;
  const names = stay.items.flatMap(({ what }) =>
    what.type === 'break' || what.type === 'restaurant' ? [] : [what.place.name],
  );
  const table = stay.items.find(({ what }) => what.type === 'restaurant')?.what;
  const meal = table?.type === 'restaurant' ? `, with ${table.meal} at ${table.place.name}` : '';
  if (stay.kind === 'light') {
    return `A light day with time of your own${names.length > 0 ? `: ${inWords(names)}` : ''}${meal}.`;
  }
  return `${inWords(names)}${meal}.`;
}

const mealNames = { lunch: 'Lunch', dinner: 'Dinner' };

/** What to know about one item of the day: a title and sentences. */
function about({ what, from }: TimedItem<DayPlace>, before: DayPlace | undefined): string[] {
  switch (what.type) {
    case 'sight':
      return [what.place.name, what.place.summary, what.place.tips ?? ''];
    case 'day_trip': {
      const { travel, travel_minutes: minutes, name, summary, tips, food } = what.place;
      const way = `Leave at about ${clockOf(from - minutes)}: it takes some ${minutes} minutes by ${travel}.`;
      return [name, way, summary, tips ?? '', food ?? ''];
    }
    case 'area':
      return [`A walk in ${what.place.name}`, what.place.summary];
    case 'restaurant': {
      const { name, cuisine, summary } = what.place;
      return [`${mealNames[what.meal]} at ${name}`, `${cuisine}.`, summary];
    }
    case 'break': {
      const near = before && before.type !== 'break' ? before.place.name : 'your hotel';
      return [mealNames[what.meal], `We know no table of our own here, so look around ${near}.`];
    }
  }
}

/** Without dates the traveller picks the weekday, so the plan says which ones not to pick. */
function closedText({ what }: TimedItem<DayPlace>, stay: StayDay): string {
  if (stay.day.date || (what.type !== 'sight' && what.type !== 'day_trip')) return '';
  const closed = closedWeekdays(what.place).map((day) => weekdayNames[day]);
  return closed.length > 0 ? `Not open on ${inWords(closed)}.` : '';
}

export function dayDetails(stay: StayDay): string {
  const paragraphs = stay.items.map((item, at) => {
    const [title, ...texts] = about(item, stay.items[at - 1]?.what);
    const heading = `${clockOf(item.from)}–${clockOf(item.to)} ${title}`;
    const text = [...texts, closedText(item, stay)].filter(Boolean).join(' ');
    return `<p><strong>${escapeHtml(heading)}</strong> ${escapeHtml(text)}</p>`;
  });
  if (stay.kind === 'journey')
    return '<p>The day belongs to the journey: arrive, eat and sleep.</p>';
  const light = `The sights of ${stay.city.city} that we can vouch for are on your other days, so this one is left easy on purpose.`;
  return [stay.kind === 'light' ? `<p>${escapeHtml(light)}</p>` : '', ...paragraphs].join('');
}
