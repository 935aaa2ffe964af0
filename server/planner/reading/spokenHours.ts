import { numberOf, numberSource, wordsOf } from '../words/lexicon';
import { hanNumber } from './markMonths';

const noon = new RegExp(`(?<!apres[- ]|بعد )${wordsOf('noon')}`, 'gu');
const afternoons = new RegExp(
  `(?<![\\d:.])(\\d{1,2})(?:[:.h ](\\d\\d))? ?(?:uhr|heures?|h)? ?(?:in the afternoon|in the evening|at night|nachmittags|am nachmittag|abends|am abend|de la tarde|de la noche|de l'apres-midi|du soir|مساء|عصرا|العصر|المغرب|ليلا|بعد الظهر)`,
  'gu',
);
const frenchHours =
  /(?<=(?<!\p{L})(?:a|vers|avant|des|jusqu'a|et) )(\d{1,2}) ?heures?(?: ?(\d\d))?(?!\p{L}|\d)/gu;
const hanHours = /[一二两三四五六七八九十]{1,2}(?=[点點時时])/gu;
/** "At three", "half past two in the afternoon" */
const spelt = new RegExp(
  `(?<!\\p{L})(half past|at|um|gegen|by|until|before|bis|vor|a las|antes de las) (${numberSource})(?= ?(?:$|[,.;!]|uhr|[ap]m|in the|on|sharp|am|am nachmittag|nachmittags|abends|de la|y media|el)(?!\\p{L}))`,
  'gu',
);
const halves = /([点點時时시]) ?[半반]/gu;
const halfPast = /(?<!\p{L})half past (\d{1,2})(?!\d)/gu;
/** "Landing at 15", where neither a date nor a length follows. */
const bareHour =
  /(?<!\p{L})(at|um|gegen|[ad]e? las|الساعه|بحلول الساعه) (\d{1,2})(?= ?(?:$|[,;!،]|\.(?!\d)|\p{L}))(?! ?(?:[ap]\.?m|uhr|h|st|nd|rd|th|er)(?!\p{L}))/gu;

const pad = (minutes: string | undefined) => (minutes ?? '00').padStart(2, '0');

/** Times of the clock as people say them, written in figures: "by noon" is "by 12:00". */
export const spokenHours = (text: string) =>
  text
    .replace(hanHours, (hours) => String(hanNumber(hours.replace('两', '二'))))
    .replace(spelt, (_, before: string, hour: string) => `${before} ${numberOf(hour)}`)
    .replace(halfPast, '$1:30')
    .replace(noon, '12:00')
    .replace(
      afternoons,
      (_, hour: string, minutes?: string) => `${(Number(hour) % 12) + 12}:${pad(minutes)}`,
    )
    .replace(frenchHours, (_, hour: string, minutes?: string) => `${hour}:${pad(minutes)}`)
    .replace(halves, '$1 30分')
    .replace(bareHour, '$1 $2:00');
