import { allCities, placesOf } from '../../planner/guide/places';
import { listedTowns } from '../../planner/guide/towns';
import regions from '../../planner/words/regions.json';
import { say, tell, town, type Said, type StoredKey, type Value } from '../../planner/words/said';
import storedKeys from '../../planner/words/storedKeys.json';
import { everyWording, type TripWords } from '../../planner/words/tripWords';

/**
 * Finds what we have said in a text of one language, with what stands in it. It knows the sentences as they
 * are worded now: whoever words one anew adds its former wording to `formsOf`.
 */
export interface OwnSentences {
  /** All of a text, if it consists of nothing else. */
  sentences: (text: string) => Said[] | null;
  /** The same with other words between them, which stay as they are. */
  text: (text: string) => Value[];
  /** A single name or sentence; what isn't ours stays as it is. */
  value: (text: string) => Value;
}

interface Template {
  key: StoredKey;
  names: string[];
  pattern: RegExp;
  letters: number;
  isSentence: boolean;
}

const PARAMETER = /{{(\w+)}}/g;
const SENTENCE_END = /[.!?。！？؟]$/;
/** We never say more at once, and to look through what travellers have written would take long. */
const LONGEST = 1000;
/** It would find itself in any text with a full stop. */
const ANYTHING = 'sentence';

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
const upTo = (length: number) => Array.from({ length }, (_, at) => at + 1);

const formsOf = (key: StoredKey, language: string): string[] => {
  const text = everyWording(key)[language] as string | Record<string, string>;
  return typeof text === 'string' ? [text] : Object.values(text);
};

function templatesOf(language: string): Template[] {
  const keys = Object.keys(storedKeys) as StoredKey[];
  const ways = keys
    .filter((key) => key.startsWith('going_by'))
    .flatMap((key) => formsOf(key, language));
  const number = '(\\d+)';
  // What stands beside another value needs a form of its own.
  const values: Record<string, string> = {
    count: number,
    number,
    by: `(${ways.map(escaped).join('|')})`,
  };
  const templates = keys.flatMap((key) =>
    formsOf(key, language).map((text) => ({
      key,
      names: [...text.matchAll(PARAMETER)].map(([, name]) => name!),
      pattern: new RegExp(
        `^${text
          .split(PARAMETER)
          .map((part, at) => (at % 2 ? (values[part] ?? '(\\S.*?)') : escaped(part)))
          .join('')}$`,
        'su',
      ),
      letters: text.replace(PARAMETER, '').length,
      isSentence: SENTENCE_END.test(text),
    })),
  );
  return templates.filter(({ key }) => key !== ANYTHING).sort((a, b) => b.letters - a.letters);
}

/** What each language writes in its own way, by its text. */
function singleValues(words: TripWords): Map<string, Value> {
  const towns = [...allCities().map(({ city }) => city), ...listedTowns().map(({ name }) => name)];
  const codes = new Set([...allCities(), ...listedTowns()].map(({ country_code: code }) => code));
  const values: Value[] = [
    ...upTo(60).map((half) => ({ minutes: half * 30 })),
    ...upTo(7).map((day) => ({ weekdays: [day] })),
    ...[...codes].map((country) => ({ country })),
    ...[...regions.map(({ name }) => name), ...towns].map(town),
  ];
  return new Map(values.map((value) => [tell(value, words), value]));
}

let sights: Set<string> | undefined;
/** Places of the guide, whose names are the same in every language. */
const isSight = (name: string) =>
  (sights ??= new Set(
    allCities()
      .flatMap(placesOf)
      .map(({ place }) => ('name' in place ? place.name : '')),
  )).has(name);

export function ownSentences(words: TripWords): OwnSentences {
  const templates = templatesOf(words.language);
  // Apart from the others: March is a town as well.
  const months = new Map(upTo(12).map((month) => [words.month(month), { month }]));
  const singles = singleValues(words);
  const [comma, and] = words.list(['1', '2', '3']).split(/\d/).slice(1);
  const pair = words.list(['1', '2']).split(/\d/)[1]!;
  const between = new RegExp(`(${[and!, pair, comma!].map(escaped).join('|')})`, 'u');

  const single = (text: string): Value | undefined => {
    if (/^\d+$/.test(text)) return Number(text);
    const [, name = '', state, land = ''] = /^(.+) \((?:(.+), )?(.+)\)$/.exec(text) ?? [];
    const [place, country] = [singles.get(name), singles.get(land)];
    const isTown = typeof place === 'object' && 'town' in place;
    return isTown && typeof country === 'object' && 'country' in country
      ? { ...place, of: { ...country, state } }
      : singles.get(text);
  };

  /** The names of a list and what stands between them, if all are known: some hold commas of their own. */
  function namesIn(parts: string[]): Value[] | null {
    if (!parts.length) return [];
    for (let end = parts.length; end > 0; end -= 2) {
      const name = parts.slice(0, end).join('');
      const found = single(name) ?? (isSight(name) ? name : undefined);
      const rest = found !== undefined && namesIn(parts.slice(end + 1));
      if (rest) return [found, ...rest];
    }
    return null;
  }

  /** "Rome, Florence and Venice" */
  function list(text: string): Value | undefined {
    const all = namesIn(text.split(between)) ?? [];
    const days = all.flatMap((one) =>
      typeof one === 'object' && 'weekdays' in one ? one.weekdays : [],
    );
    if (all.length < 2) return undefined;
    return days.length === all.length ? { weekdays: days } : { all };
  }

  const same = (value: Value | undefined, text: string) =>
    value !== undefined && tell(value, words) === text ? value : undefined;

  function one(text: string, isSentence?: boolean): Said | undefined {
    for (const template of templates) {
      if (isSentence !== undefined && template.isSentence !== isSentence) continue;
      const found = template.pattern.exec(text);
      if (!found) continue;
      const { key, names } = template;
      const told = Object.fromEntries(
        names.map((name, at) => {
          const text = found[at + 1]!;
          return [name, (name === 'month' && months.get(text)) || value(text)];
        }),
      );
      // "A day in Rome" has no number.
      const counted = storedKeys[key].some((name) => name === 'count') && !names.includes('count');
      for (const count of counted ? [1, 2] : [null]) {
        const parameters = { ...told, ...(count && { count }) };
        const said = Object.keys(parameters).length ? say(key, parameters) : say(key);
        if (same(said, text)) return said;
      }
    }
    return undefined;
  }

  function value(text: string): Value {
    if (text.length > LONGEST) return text;
    return same(single(text) ?? list(text), text) ?? one(text) ?? text;
  }

  const endsIn = (text: string) =>
    [...text.matchAll(/[.!?。！？؟](?= |$)/gu)].map(({ index }) => index + 1);

  function sentences(text: string): Said[] | null {
    if (text.length > LONGEST) return null;
    for (const end of endsIn(text)) {
      const first = one(text.slice(0, end), true);
      const rest = first && end < text.length ? sentences(text.slice(end + 1)) : [];
      if (first && rest) return [first, ...rest];
    }
    return null;
  }

  function all(text: string): Value[] {
    if (!text) return [];
    if (text.length > LONGEST) return [text];
    const whole = sentences(text);
    if (whole) return whole;
    const [end = text.length] = endsIn(text);
    const first = text.slice(0, end);
    return [one(first, true) ?? first, ...all(text.slice(end + 1))];
  }
  return { sentences, text: all, value };
}
