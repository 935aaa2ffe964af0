import { countryName } from './countryNames';
import { moneyFormat } from './moneyFormat';
import { isTextKey, type TextKey, type TripWords } from './tripWords';

/** One of our sentences before anybody reads it: it has no language yet, and can be stored. */
export interface Said {
  say: TextKey;
  with?: Record<string, Value>;
}

interface Country {
  country: string;
  state?: string;
}

/** What stands in a sentence. A plain text is a name that is the same in every language. */
export type Value =
  | string
  | number
  | Said
  | {
      town: string;
      /** Where it is, for who may think of another: "Córdoba (Argentina)" */ of?: Country;
    }
  | Country
  /** From 1 */
  | { month: number }
  /** "Rome, Florence and Venice" */
  | { all: Value[] }
  /** "2½ hours" */
  | { minutes: number }
  /** From 1 for Monday: "Mondays and Tuesdays" */
  | { weekdays: number[] }
  | { money: number; upTo?: number; currency: string };

export const say = (key: TextKey, values?: Record<string, Value>): Said =>
  values ? { say: key, with: values } : { say: key };

export const town = (name: string): Value => ({ town: name });

export function tell(value: Value, words: TripWords): string {
  if (typeof value !== 'object') return String(value);
  if ('say' in value) {
    // Stored trips may hold a sentence that is gone since.
    if (!isTextKey(value.say)) return '';
    const told = Object.entries(value.with ?? {}).map(([name, each]) => [name, tell(each, words)]);
    return words.say(value.say, Object.fromEntries(told));
  }
  if ('town' in value) {
    const name = words.place(value.town);
    return value.of ? `${name} (${tell(value.of, words)})` : name;
  }
  if ('country' in value) {
    const name = words.country(value.country) ?? countryName(value.country);
    return [value.state, name].filter(Boolean).join(', ');
  }
  if ('month' in value) return words.month(value.month);
  if ('all' in value) return words.list(value.all.map((each) => tell(each, words)));
  if ('minutes' in value) return words.duration(value.minutes);
  if ('weekdays' in value) {
    const names = value.weekdays.map(words.weekday);
    return words.list(words.language === 'en' ? names.map((name) => `${name}s`) : names);
  }
  const { money, upTo, currency } = value;
  const format = moneyFormat(currency, words.language);
  return upTo === undefined ? format.format(money) : format.formatRange(money, upTo);
}

/** The same where there may be nothing to say. */
export const tellAny = (value: Value | null | undefined, words: TripWords): string | null =>
  value == null ? null : tell(value, words);
