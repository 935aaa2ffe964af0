import { lately } from '../lately';
import { languagesOf } from '../languages';
import { numberOf, soundsOf } from '../learned/soundsOf';
import { regionNames } from '../looksNamed';
import { LEFT_OUT, NAMED_DATE } from '../marks';
import { plainRequest } from '../plainRequest';
import { hasSpanOfDates, markDates } from '../spokenDates';
import { hear } from '../understand';

const CLOCK = /\d[:h]\d\d|\dh(?!\p{L})|\d ?(?:pm|am|uhr|시|時|点)/giu;

/** What a request tells of a place and a time, whichever they are. */
const placeAndTime = lately((request: string) => {
  const { text } = plainRequest(markDates(request));
  const { text: heard } = hear(request);
  const languages = languagesOf(heard);
  return {
    towns: Math.min(2, text.match(regionNames())?.length ?? 0),
    dates: Math.min(2, text.split(NAMED_DATE).length - 1),
    weekdays: Math.min(2, languages[0].list('week').all(heard).length),
    isLong:
      hasSpanOfDates(request) ||
      languages.some(({ daysIn, list }) => !!daysIn(heard) || list('backNextDay').test(heard)),
    isAsked: /[?？؟]/.test(request),
    hours: Math.min(2, request.match(CLOCK)?.length ?? 0),
  };
});

/** "Vienna, 12 to 15 May", but not "The wedding in Vienna is on 12 June" */
export function tellsOfStay(request: string): boolean {
  const { towns, dates, weekdays, hours, isLong } = placeAndTime(request);
  return towns > 0 && (isLong || dates > 1 || weekdays > 1 || hours > 1);
}

/** "Montreux, 4 to 8 July" tells how long, though the phone doesn't know the place. */
export function tellsWhereOrHowLong(request: string): boolean {
  const { towns, dates, weekdays, isLong } = placeAndTime(request);
  return towns > 0 || isLong || dates > 1 || weekdays > 1;
}

export const tellsDate = (request: string): boolean => placeAndTime(request).dates > 0;

/** "The train to Florence is on 23 December at 9:15" */
export function tellsOfHour(request: string): boolean {
  const { towns, dates, hours, isAsked } = placeAndTime(request);
  return towns > 0 && dates === 1 && hours === 1 && !isAsked && !tellsOfStay(request);
}

/** Who looks for flights doesn't know yet when they go: "To Oslo at 7:40, back on Sunday at 21:05" */
export const tellsOfFlights = (request: string): boolean => placeAndTime(request).hours > 1;

/** Each sign stands for as much as a few words. */
const TIMES = [1, 2, 3];

/** What is heard of a request of which the place and the time matter as much as the words. */
export function soundsOfAim(request: string): number[] {
  const { towns, dates, weekdays, isLong, isAsked, hours } = placeAndTime(request);
  const time = isLong ? 'stay' : dates ? 'date' : weekdays > 1 ? 'days' : 'none';
  const signs = [
    `towns ${towns}`,
    `dates ${dates}`,
    `weekdays ${weekdays}`,
    `long ${isLong}`,
    `asked ${isAsked}`,
    `hours ${hours}`,
    `${time} ${towns > 0} ${isAsked}`,
  ];
  const heard = signs.flatMap((sign) =>
    TIMES.map((time) => numberOf(`${LEFT_OUT}${sign} ${time}`)),
  );
  return [...soundsOf(request), ...heard];
}
