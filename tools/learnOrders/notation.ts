/** A piece of an order: a step as it stands, or something that the message has to say. */
export type Piece = string | Sought;

export type Sought =
  /** A place or a kind: "Louvre", "#2 museum", "1 church" */
  | { what: string }
  | { dish: string }
  /** In minutes after midnight. */
  | { hour: number }
  | { length: number }
  /** So many minutes later or earlier than planned, and the step that they stand behind. */
  | { shift: number; behind?: 'for' }
  /** So many days later or earlier. */
  | { span: number }
  | { date: string }
  /** From 0. */
  | { days: number[] };

/** What is said of a thing behind its name: "put afternoon tea | after Louvre | on 2". */
const sides = [
  'first|last|latest|earliest|longer|shorter|sunset|sunrise|forenoon|morning|afternoon(?! tea)|evening',
  String.raw`[+-]\d+|\d+ minutes|on [\d,]+|(?:at|from|to) \d\d?:\d\d`,
  '(?:instead of|near|but|before|after) .+',
].join('|');
const beforeSides = new RegExp(`(?<!^(?:trip|day begin|day end)) (?=(?:${sides})(?: |$))`);

function minutesOf(hour: string): number {
  const [hours = 0, minutes = 0] = hour.split(':').map(Number);
  return hours * 60 + minutes;
}

/** These are steps themselves, and needn't be named by the message. */
const whole = ['all', 'tables', 'lunch', 'dinner'];
const whatsIn = (names: string): Piece[] =>
  names.split(' + ').map((name) => (whole.includes(name) ? name : { what: name }));

function sideOf(said: string): Piece[] {
  const [word = '', ...others] = said.replace('instead of', 'instead').split(' ');
  const rest = others.join(' ');
  if (Number(word) && rest !== 'minutes')
    return [laterOr(word), { shift: Math.abs(Number(word)), behind: 'for' }];
  if (rest === 'minutes') return ['for', { length: Number(word) }];
  if (word === 'on') return [{ days: rest.split(',').map((day) => Number(day) - 1) }];
  if (['at', 'from', 'to'].includes(word)) return [word, { hour: minutesOf(rest) }];
  if (word === 'longer' || word === 'shorter') return [word === 'longer' ? 'later' : 'earlier'];
  if (word === 'morning') return ['forenoon'];
  return rest ? [word, ...whatsIn(rest)] : [word];
}

const laterOr = (by: string) => (by.startsWith('-') ? 'earlier' : 'later');

/** "begins 10:00", "begin later" and "end -60" */
function edgeOf(said: string): Piece[] {
  const [edge = '', how = ''] = said.split(' ');
  if (how.includes(':')) return [edge, { hour: minutesOf(how) }];
  const by = Math.abs(Number(how));
  return [`${edge.replace(/s$/, '')} ${laterOr(how)}`, ...(by ? [{ shift: by }] : [])];
}

/** "other dinner", "fish and chips lunch" and "vegetarian" */
function tableOf(said: string): Piece[] {
  const [, like = '', meal] = /^(.+?)(?: (lunch|dinner))?$/.exec(said) ?? [];
  const isLike = ['other', 'cheap', 'good'].includes(like);
  return [isLike ? like : { dish: like }, ...(meal ? [meal] : [])];
}

/** "+2" days, or "2027-05-15" */
function datesOf(said: string): Piece[] {
  const by = Math.abs(Number(said));
  return by ? [`trip ${laterOr(said)}`, { span: by }] : ['trip on', { date: said }];
}

function beginningOf(said: string): Piece[] {
  const [deed = '', ...words] = said.split(' ');
  const rest = words.join(' ');
  if (deed === 'day') return edgeOf(rest);
  if (deed === 'trip') return datesOf(rest);
  if (deed === 'eat') return [deed, ...tableOf(rest)];
  if (deed === 'ease' || deed === 'refuse') return [said];
  return rest ? [deed, ...whatsIn(rest)] : [deed];
}

/** An order as people write it down, piece by piece. */
export function piecesOf(order: string): Piece[] {
  // "Dinner in Trastevere" is put there, and comes to another restaurant.
  const said = order.replace(/^eat other (?=(?:lunch|dinner) near )/, 'put ');
  const [beginning = '', ...others] = said.split(beforeSides);
  return [...beginningOf(beginning), ...others.flatMap(sideOf)];
}
