import { markDays } from '../../../planner/reading/spokenDays';
import { anyOf } from '../../../planner/words/plainText';
import { asks } from './changeWords';
import dropped from './droppedDays.json';
import { placesNamed } from './findNamed';
import { clocksSaid } from './hourAsked';
import { listedDays } from './listedDays';
import { numberedDays } from './numberedDays';
import type { Task } from '../plan';
import { sightsMeant } from './sightsMeant';
import { isStill } from './wholeTrip';

const wordsFor = (kind: keyof typeof dropped) => anyOf(Object.values(dropped[kind]).flat());
const day = 'day \\d+(?: and day \\d+){0,99}';
const between = `(?: ?${wordsFor('between')}){0,3} ?`;
const end = `(?= ?${wordsFor('between')}? ?(?:$|[^\\p{L}\\d ]|(?:and|because|since|as|we|und|weil|denn|wir|y|porque|que|et|car|on|nous)(?!\\p{L})))`;
const goesOn = '(?= ?[\\p{Script=Hiragana}\\p{Script=Hangul}]|[了吧掉]+ ?(?:$|[^\\p{L}]))';
/** "Delete Friday", and not "delete Friday's museum" or "Friday without plans" */
const dropsDay = (words: string) =>
  new RegExp(
    `${words}${between}${day}${end}|${day}${between}(?:${words}|${wordsFor('behind')})(?:${end}|${goesOn})`,
    'u',
  );
const drops = dropsDay(wordsFor('drop'));
const cancels = dropsDay(`(?:${wordsFor('drop')}|${wordsFor('cancel')})`);
/** "We have to be home on Friday, so delete that day" */
const dropsThat = new RegExp(
  `${wordsFor('drop')}${between}${wordsFor('thatDay')}${end}|${wordsFor('thatDay')}${between}${wordsFor('drop')}|(?:quit|borr|elimin|sac)alo(?!\\p{L})|احذفه|شيله|(?:supprime|enleve|retire)-le(?!\\p{L})`,
  'u',
);
const home = new RegExp(wordsFor('home'), 'u');
/** "We're only there until Wednesday" */
const until = new RegExp(`${wordsFor('until')}${between}${day}`, 'u');
/** "We stay until Saturday", with a sign for the day */
const longer = new RegExp(
  `${wordsFor('longer')}${between}w[1-7](?!\\d)|w[1-7]${between}${wordsFor('longer')}`,
  'u',
);

/**
 * Whether a whole message wants a trip with other days: "we fly home on Thursday, so delete Friday", "we
 * stay until Saturday". "Keep Friday free" and "cancel Friday" only leave it empty.
 */
export function isOtherLength(task: Task): boolean {
  const { plain, plan } = task;
  if (sightsMeant(plain) || asks(plain, 'swap', 'seaDay') || !isStill(placesNamed(task)))
    return false;
  const isHome = home.test(plain);
  const isOfDay = asks(plain, 'food', 'lunch', 'dinner') || clocksSaid(plain).length > 0;
  const numbered = numberedDays(task);
  if ('refused' in numbered) return !isOfDay && longer.test(markDays(plain));
  if (asks(plain, 'everything') || (isOfDay && !isHome)) return false;
  const days = listedDays(numbered.plain, plan.days.length);
  if (until.test(days)) return true;
  if (isHome) return cancels.test(days) || (/day \d/.test(days) && dropsThat.test(days));
  return drops.test(days) && !asks(plain, 'free', 'freeDay', 'cleared');
}
