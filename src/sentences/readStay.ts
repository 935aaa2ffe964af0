import type { CommandArgs } from '@/records/voiceCommand';
import type { Language } from './language';
import { languagesOf } from './languages';
import { LEFT_OUT, NAMED_DATE } from './marks';
import { leaveOut, type PlainRequest } from './plainRequest';
import { placeAmong } from './tripWish';

const withoutWork = (heard: PlainRequest, { list }: Language) =>
  leaveOut(heard, list('business'), LEFT_OUT);

/** "Meetings Monday to Wednesday", but not "a meeting on Monday" */
const isLongWork = ({ text }: PlainRequest, { list, daysIn }: Language): boolean =>
  list('business').test(text) &&
  (list('week').all(text).length > 1 || text.includes(NAMED_DATE) || !!daysIn(text));

/** "A weekend plus two more days", but not "two more days" */
const isAddedUp = ({ text }: PlainRequest, { phrase }: Language): boolean =>
  phrase('^<span> * (<moreTime>|<span>)').test(text);

/** Whether somebody asks, refuses, tells of the past or changes what there is. */
function isOther(heard: PlainRequest, language: Language): boolean {
  const { list, phrase } = language;
  // "A work trip" works nothing into a day.
  const { text } = withoutWork(heard, language);
  const isAny = (...names: string[]) => names.some((name) => list(name).test(text));
  // "Plan a work trip, meetings until Wednesday, then nothing" empties no day.
  const isNew = phrase('^<lead> <planOrder>').test(text) && !phrase('^<lead> <putVerb>').test(text);
  return (
    text.includes('?') ||
    isAny('asking', 'whatOrWhere', 'no', 'past', 'fellThrough', 'reveal') ||
    (!isNew && (isAny('dayOrder') || phrase('^<lead> (<edit>|<freeUp>)').test(text)))
  );
}

/**
 * "Meetings in London Monday to Wednesday, then free time": a known place and the days there are a trip,
 * though the sentence speaks of days as if it changed those of another one.
 */
export function readStay(
  heard: PlainRequest & { request: string },
  isRegion: (name: string) => boolean,
): CommandArgs | null {
  const language = languagesOf(heard.text).find(
    (one) => (isLongWork(heard, one) || isAddedUp(heard, one)) && !isOther(heard, one),
  );
  // "Une réunion" is on no island.
  const region = language && placeAmong(withoutWork(heard, language), isRegion);
  return region ? { query: heard.request, region } : null;
}
