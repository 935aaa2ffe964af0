/*
 * Refuses requests about how long a visit takes, so the plan stays as it is. It looks for the part
 * that speaks of a duration and answers only if that part is about a stop.
 */
import { plainText } from '../../../planner/words/plainText';
import { asks } from '../words/changeWords';
import { placesNamed } from '../words/findNamed';
import { mealNamed } from '../hours/mealTables';
import { kindsIn } from '../words/sightsMeant';
import type { Change } from '../plan';
import { partsOf } from '../words/readRequests';
import { isStill } from '../words/wholeTrip';

/** "Less time at the palace" takes nothing away: how long a visit takes, the guide says. */
export const howLong: Change = (task) => {
  if (asks(task.plain, 'calmer', 'lessWalking', 'add', 'move')) return null;
  // Later checks read this part alone, so a place named in another sentence doesn't count.
  const part = partsOf(task.text).find((each) => asks(plainText(each), 'duration'));
  if (!part) return null;
  const plain = plainText(part);
  const isAboutStop =
    kindsIn(plain).length > 0 ||
    mealNamed(plain) !== null ||
    !isStill(placesNamed({ ...task, text: part, plain }));
  // Talk of a duration without a sight, meal or place gives null.
  return isAboutStop ? { refused: task.words.say('duration_stays', {}) } : null;
};
