import { languagesOf } from '../words/lexicon';
import { hoursIn, type HourLanguage, type HourSaid } from './hours/hoursIn';

const [NOON, EARLY] = [720, 420];
/** Who lands "at half past two" does so after lunch, and "2:30" is as it is written. */
const likely = ({ at, isExact }: HourSaid, said: string) =>
  isExact || at >= EARLY || /\d ?[:.h]|\d ?[点時시]|uhr/u.test(said) ? at : at + NOON;

const inFigures = (minutes: number) =>
  `${Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`;

/** Times of the clock as people say them, written in figures: "by noon" is "by 12:00". */
export const spokenHours = (text: string) =>
  (languagesOf(text) as HourLanguage[]).reduce(
    (told, code) =>
      hoursIn(told, code, { isBare: true }).reduceRight((left, hour) => {
        const until = hour.index + hour.length;
        const at = likely(hour, left.slice(hour.index, until));
        return `${left.slice(0, hour.index)}${inFigures(at)}${left.slice(until)}`;
      }, told),
    text,
  );
