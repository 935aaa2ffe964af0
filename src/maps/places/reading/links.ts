/** The names under which map services publish their links. */
const GOOGLE_SHORT = ['maps.app.goo.gl', 'goo.gl', 'g.co'];
const APPLE_SHORT = 'maps.apple';
export const SHORT_LINK_HOSTS: readonly string[] = [...GOOGLE_SHORT, APPLE_SHORT];
export const APPLE_MAPS = 'maps.apple.com';
export const PLUS_CODES = 'plus.codes';
export const CLASSIC_GOOGLE_MAPS = 'maps.google.com';
export const GOOGLE = /^(?:(?:www|maps)\.)?google\.(?:com|[a-z]{2}|com?\.[a-z]{2})$/;

const WEB = /^https?:\/\//i;
/** Map links are often passed on without "https://". */
const BARE_LINK =
  /^(?:www\.)?(?:maps\.google\.[a-z.]+|google\.[a-z.]+\/maps|maps\.apple\.com|maps\.apple\/|maps\.app\.goo\.gl\/|goo\.gl\/maps|g\.co\/kgs\/|plus\.codes\/)/i;
const OPENING = /^[([<"'\u00ab]+/;
const CLOSING = '.,;:!?\'")]}>\u00bb';

export interface FoundLink {
  url: string;
  before: string;
  after: string;
}

/**
 * Walks back from the end, so even a very long run of closing signs costs a single pass.
 */
function withoutClosing(word: string): string {
  let end = word.length;
  while (end && CLOSING.includes(word[end - 1])) end--;
  return word.slice(0, end);
}

/** The first link of a text. */
export function findMapLink(text: string): FoundLink | null {
  // Takes the whole first line with its spaces, because a label in brackets may hold some. Later
  // lines are dropped.
  if (/^geo:/i.test(text)) return { url: text.split(/\r?\n/, 1)[0].trim(), before: '', after: '' };
  // The first web link wins, whether or not it leads to a map. `before` and `after` leave out the
  // whole word, so brackets around the link don't remain in them.
  for (const { 0: word, index } of text.matchAll(/\S+/g)) {
    const link = word.replace(OPENING, '');
    if (!WEB.test(link) && !BARE_LINK.test(link)) continue;
    const url = withoutClosing(link);
    return {
      url: WEB.test(url) ? url : `https://${url}`,
      before: text.slice(0, index),
      after: text.slice(index + word.length),
    };
  }
  return null;
}

export interface UrlParts {
  host: string;
  /** As written, like `query`. */
  path: string;
  query: string;
  /** By their names in lower case. */
  params: Map<string, string>;
}

/**
 * Pluses become spaces before the decoding, so an escaped one survives: 'V75V%2B8Q' gives
 * 'V75V+8Q'. A broken escape makes `decodeURIComponent` throw, and then only the pluses are
 * replaced.
 */
export function decodeComponent(text: string): string {
  const spaced = text.replace(/\+/g, ' ');
  try {
    return decodeURIComponent(spaced);
  } catch {
    return spaced;
  }
}

export function paramsOf(query: string): Map<string, string> {
  const params = new Map<string, string>();
  for (const part of query.split('&')) {
    const [name] = part.split('=', 1);
    const key = decodeComponent(name).toLowerCase();
    // The first of several equal names wins. The value begins after the first '=', so 'q=a=b'
    // gives 'a=b', and a part without one gets an empty value.
    if (part && !params.has(key)) params.set(key, decodeComponent(part.slice(name.length + 1)));
  }
  return params;
}

/**
 * A backslash ends the host just as a slash does, so an '@' behind it belongs to the path.
 */
const PARTS = /^https?:\/\/([^/\\?#]*)([^?#]*)\??([^#]*)/i;

/** Takes a web link apart, its host as a browser would read it. */
export function splitUrl(url: string): UrlParts | null {
  const [, authority, path = '', query = ''] = PARTS.exec(url) ?? [];
  if (!authority) return null;
  const host = authority.slice(authority.lastIndexOf('@') + 1).replace(/:\d*$/, '');
  return { host: host.toLowerCase(), path, query, params: paramsOf(query) };
}
