import { aimOf } from './aims/aimOf';
import { tellsOfHour, tellsOfStay } from './aims/placeAndTime';
import { plainAim } from './aims/plainAim';
import { languagesOf } from './languages';
import { isKnownRegion } from './looksNamed';
import { GUESSED } from './steps';
import type { Answer } from './steps.types';
import { placeAmong } from './tripWish';
import { hear, says } from './understand';

const ASKED = /[?？؟]/;

export const isStatement = (text: string): boolean => {
  const { text: heard } = hear(text);
  return !languagesOf(heard).some(({ asks }) => asks(heard));
};

/** Who asks for more than a device to be changed says more. */
const SHORT = /^(?!.*[\p{Script=Han}\u3040-\u30ff]{13})\s*\S+(?:\s+\S+){0,6}\s*$/u;

/** "Jack's flying back from Oslo on New Year's Eve": neither who tells it nor who hears it goes there. */
function tellsOfOthers(text: string): boolean {
  const { text: heard } = hear(text);
  const isOwn = ['selfTravels', 'planOrder'].some((list) => says(list, heard));
  return !isOwn && !ASKED.test(text) && !tellsOfStay(text) && says('othersTravel', heard);
}

/**
 * What stands in place of a trip or a change that nobody asked for. "Our train to Florence is on
 * 23 December" has a town and a date and is no wish to go there, and "Turn it down" is meant for the phone.
 * Null where the answer stands.
 */
export function onlyTold(text: string, { command }: Answer): Answer | null {
  const { aim, certainty } = aimOf(text);
  const isOrder = says('planOrder', hear(text).text);
  // "Plan a trip to Rome" is no news, however little it sounds like any example.
  const heard = isOrder && certainty < 0 ? null : aim;
  const isForPhone =
    command === 'ModifyTrip' && SHORT.test(text) && says('device', hear(text).text);
  const isTold =
    command === 'PlanTrip' &&
    ((plainAim(text, aim) ?? heard) === 'told' ||
      tellsOfOthers(text) ||
      (tellsOfHour(text) && !isOrder));
  if (!isForPhone && !isTold) return null;
  const courtesy = isTold && !ASKED.test(text) && { courtesy: 'told' };
  return { command: 'AnswerQuestion', args: { query: text, ...courtesy }, confidence: GUESSED };
}

/** "The concert in Berlin starts at 8 on Friday" asks for nothing, though it names a place to tell of. */
export function tellsOfPlace(text: string): boolean {
  if (ASKED.test(text) || !placeAmong(hear(text), isKnownRegion)) return false;
  const { aim } = aimOf(text);
  return aim === 'told' || (aim !== 'trip' && isStatement(text));
}
