/** A piece of a request with its meaning: a mark such as a day or a place, or the code of other words. */
export interface Token {
  is: string;
  /** Of a mark: the days, the place, the hour. */
  value?: unknown;
  /** What is had there: churros, and not any cake. */
  sort?: string;
  /** In plain letters. */
  said: string;
  /** The rule that has joined it of several. */
  by?: string;
  /** "The museum", and not "a museum" or "museums". */
  isThe?: boolean;
  isA?: boolean;
  /** It belongs to something that one does and doesn't see: "a cooking class". */
  isDone?: boolean;
  /** Words of no meaning stand before it. */
  isApart?: boolean;
  /** The small words before it. */
  small?: string[];
}

const sights = ['place', 'kind', 'kinds', 'pick'];
const whats = [...sights, 'meal', 'tables'];
const times = ['hour', 'part', 'days'];
const marks = [...whats, ...times, 'town', 'length', 'span', 'date', 'sun', 'dish', 'edge'];

export const isSight = ({ is }: Token) => sights.includes(is);
export const isWhat = ({ is }: Token) => whats.includes(is);
/** What has a value, for which an order must have a place. */
export const isMark = ({ is }: Token) => marks.includes(is);
/** "Tuesday" of a trip without dates, the weekend of one that has none: nobody knows which day that is. */
export const isOpenDay = ({ is, value }: Token): boolean =>
  is === 'weekday' || is === 'weekend' || (is === 'days' && !(value as number[]).length);
/** What nobody understood. */
export const isStrange = ({ is }: Token) => is === '?';

/** Whether any of these codes or marks is there. */
export const says = (tokens: Token[], ...codes: string[]) =>
  tokens.some(({ is }) => codes.includes(is));

/** "Better seven days", "make it a week": how long the trip is to be, and nothing of when. "One day" is any. */
export const isWishedLength = (words: Token[]): boolean =>
  words.some(({ is, value }) => is === 'span' && value !== 1) &&
  says(words, 'rather', 'it') &&
  words.every(({ is }) => ['span', 'rather', 'it', '-', '.'].includes(is));

/** Where a part of a sentence ends. */
export const ends = ['.', '??', ',', 'and', 'but', 'so', 'because', 'then'];
