import type { CommandArgs } from '@/records/voiceCommand';
import { isReferring } from './cues';
import { languagesOf } from './languages';
import { LEFT_OUT } from './marks';
import { leaveOut, type PlainRequest } from './plainRequest';
import { readArgs } from './readArgs';
import { isKnownRegion } from './looksNamed';
import { readStay } from './readStay';
import { readTripWish } from './tripWish';
import { hear, refuses, says, type Understood } from './understand';

/** Orders that only a place that is surely a town makes a trip of. */
const CLEAR =
  /^(?:ModifyTrip|Search|NavigateToUserTrip|Download|ShowDownloads|LiveTranslate|DestinationAudioGuide)/;

/** "Plan three days in Rome, I want to sleep in a hostel" tells how the trip shall be, and looks for no bed. */
const tellsOfStay = (heard: PlainRequest) =>
  languagesOf(heard.text).some(
    ({ list }) =>
      ['planOrder', 'trip', 'hotel'].every((name) => list(name).test(heard.text)) &&
      !list('own').test(heard.text) &&
      !list('seek').test(leaveOut(heard, list('wantsToSleep'), LEFT_OUT).text),
  );

/** A wish for a trip that says more or less than the rule that was found, if any. */
export function findTripWish(
  text: string,
  { heard, reading }: Understood,
  isRegion = isKnownRegion,
): CommandArgs | null {
  const { to, args = {}, isWish } = reading?.row ?? {};
  const said = to === 'PlanTrip' ? String(readArgs(to, heard, reading!).region ?? '') : '';
  if (isRegion(said) || args.action || refuses(heard.text)) return null;
  // "Go to the last day"
  if (says('opensDay', heard.text)) return null;
  // "Fly from Brussels to Vienna at noon", "We want to fly to Madrid on Saturday"
  const isFlight = to === 'SearchFlights';
  if (isFlight && (says('dated', heard.text) || readArgs(to, heard, reading!).start_location))
    return null;
  // "Keep Monday free for the fair in Vienna" tells where the trip under way is.
  if (to === 'ModifyTrip' && says('freesDay', heard.text) && !says('planOrder', heard.text))
    return null;
  // "Move the meeting in London to Monday" is clear, and so is a search.
  const isClear = args.about === 'stop' || /^(Search|PlanTrip)/.test(to ?? '');
  const stay = isClear ? null : readStay(hear(text), isRegion);
  if (stay) return stay;
  // "Off to Rome tomorrow for three days, make us a relaxed plan" changes no day of another trip.
  const isNewTrip =
    to === 'ModifyTrip' &&
    ['tomorrow', 'planOrder', 'span'].every((list) => says(list, heard.text));
  const isStayTold =
    /^(SearchHotels|AnswerQuestion|NavigateToUserTrip.*|)$/.test(to ?? '') &&
    !Object.keys(args).length &&
    tellsOfStay(hear(text));
  const isVague =
    isNewTrip || isStayTold || (!CLEAR.test(to ?? '') && !args.courtesy && !args.page);
  // "If it's not too much trouble, two weeks in Rome" wishes for it in a part that wasn't read.
  const trip = readTripWish(hear(text), { isRegion, isPlan: to === 'PlanTrip', isVague, isWish });
  const region = String(trip?.region);
  // The shorter one has fewer words around the name.
  return said && !isRegion(region) && !isReferring(region) && region.length >= said.length
    ? null
    : (trip ?? (isStayTold && says('span', heard.text) ? { query: text } : null));
}
