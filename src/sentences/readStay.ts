import type { CommandArgs } from '@/records/voiceCommand';
import type { Language } from './language';
import { languagesOf } from './languages';
import { LEFT_OUT, NAMED_DATE } from './marks';
import { leaveOut, type PlainRequest } from './plainRequest';
import { placeAmong } from './tripWish';

/** "Meetings Monday to Wednesday", but not "a meeting on Monday" */
const isLongWork = ({ text }: PlainRequest, { list, daysIn }: Language): boolean =>
  list('business').test(text) &&
  (list('week').all(text).length > 1 || text.includes(NAMED_DATE) || !!daysIn(text));

/** "A weekend plus two more days", but not "two more days" */
const isAddedUp = ({ text }: PlainRequest, { phrase }: Language): boolean =>
  phrase('^<span> * (<moreTime>|<span>)').test(text);

/** Whether somebody asks, refuses, tells of the past or changes what there is. */
function isOther(heard: PlainRequest, { list, phrase }: Language): boolean {
  // "A work trip" works nothing into a day.
  const { text } = leaveOut(heard, list('business'), LEFT_OUT);
  return (
    text.includes('?') ||
    ['asking', 'whatOrWhere', 'no', 'past', 'reveal', 'dayOrder'].some((name) =>
      list(name).test(text),
    ) ||
    phrase('^<lead> <edit>').test(text)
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
  const isStay = languagesOf(heard.text).some(
    (language) =>
      (isLongWork(heard, language) || isAddedUp(heard, language)) && !isOther(heard, language),
  );
  const region = isStay && placeAmong(heard, isRegion);
  return region ? { query: heard.request, region } : null;
}
