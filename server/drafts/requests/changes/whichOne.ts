/*
 * Changes nothing itself: it either refuses a removal that leaves open which sight is meant, or
 * gives null. It takes the first part of the request that asks to remove a kind of sight, rules
 * out numbered and unknown ones, then counts the days on which such a sight stands.
 */
import { interestPatterns } from '../../../planner/words/lexicon';
import { asks } from '../words/changeWords';
import { placesNamed, stopCalled, thisOne } from '../words/findNamed';
import { kindsIn, sightOf, sightsMeant } from '../words/sightsMeant';
import { daysAt, type Change } from '../plan';
import { partsOf } from '../words/readRequests';
import { namesOne } from './replaceByKind';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { numberOfKind } from '../words/stopNumbered';
import { isStill } from '../words/wholeTrip';

/** "Skip the museum" is about one, and "skip the wax museum" about none of the others. */
export const whichOne: Change = (task) => {
  const { plain, text, plan, words } = task;
  const part = partsOf(plain).find((each) => asks(each, 'remove') && sightsMeant(each));
  if (!part || asks(plain, 'more') || !isStill(placesNamed(task))) return null;
  if (numberOfKind(plain) !== null) return { refused: words.say('which_stop', {}) };
  // A search without a match gives -1, which would slice off all but the last character.
  const from = Math.max(0, part.search(thisOne));
  // "金閣寺" is one temple, and "景点" is all there is.
  const isPartOfName =
    !kindsIn(part).length && interestPatterns.some(([, one]) => one.exec(part)?.[0].length === 1);
  if (isPartOfName || namesOne(task, part.slice(from)))
    return { refused: words.say('unknown_stop', {}) };
  // Text without Latin letters counts as being about one, with no wording needed to show it.
  const isOne = !/\p{Script=Latin}/u.test(part) || thisOne.test(part);
  const isMeant = sightsMeant(part)!;
  const days = daysAt(task).filter((at) =>
    entriesOf(plan.days[at]!).some((entry) => {
      const sight = sightOf(entry);
      return !!sight && isMeant(sight);
    }),
  );
  // Matches on days 1 and 3 are refused; two on the same day count as one day and give null.
  return isOne && days.length > 1 && stopCalled(text)
    ? { refused: words.say('which_day', {}) }
    : null;
};
