import type { Days, What } from '../order';
import type { NamedPlace } from '../placeNames';
import { stopsOn } from '../seenPlan';
import { says, type Token, ownOf } from '../token';
import { isQuality } from '../toldWords';
import { describedBy, tellsOf } from '../tokens/described';
import type { Told } from './whatsOf';

/** What is said of it, and the guide tells of some place. */
const toldBeside = (token: Token, message: Token[]): Token[] => {
  // "A toy shop"
  const at = message.indexOf(token);
  const rest = message.slice(message[at - 1]?.is === '?' ? at - 1 : at);
  const end = rest.findIndex(({ is }) => /^(?:[.|]|\?\?|instead|not)$/.test(is));
  const own = rest.slice(0, end < 0 ? undefined : end).filter(({ told }) => told?.length);
  // "A stadium, he's a Chelsea fan", and not "a museum, my feet hurt"
  const comma = rest.findIndex(({ is }) => is === ',');
  return own.filter((one) => one.is === '?' || comma < 0 || rest.indexOf(one) < comma);
};

/** "A football stadium, he's a Chelsea fan": one that isn't planned yet, and is named beside it. */
function namedBeside({ value, isA }: Token, { message, plan }: Told): NamedPlace | undefined {
  const standing = stopsOn(plan, null).map(({ stop }) => stop.key);
  const own = ownOf(message);
  const all = own.flatMap((one) => (one.is === 'place' ? (one.value as NamedPlace) : []));
  const isMeant = isA && !says(own, 'no', 'not', 'instead', 'near');
  return all.find(
    ({ key, kinds }) => isMeant && kinds.includes(value as string) && !standing.includes(key),
  );
}

const about = ['about', 'uber', 'sobre', 'sur'];

/** "About the Cold War": what is said behind such a word. */
function topicBehind(message: Token[], at: number): Token[] {
  const rest = message.slice(at + 1);
  const begin = rest.findIndex((one) => one.is !== '-');
  const isAbout = rest.slice(0, Math.max(0, begin)).some(({ said }) => about.includes(said));
  if (!isAbout) return [];
  const end = rest.findIndex((one) => !/^(?:-|\?|tell)$/.test(one.is));
  return rest.slice(begin, end < 0 ? undefined : end).filter((one) => one.is !== '-');
}

/** "A museum about the Cold War": what it shall be about. */
export const topicOf = (message: Token[], at: number): Token[] =>
  message[at]!.is === 'kind' && message[at]!.value === 'museum' ? topicBehind(message, at) : [];

/** "Something about the Cold War": the place of which the guide says that, or none where nobody knows one. */
export function aboutWhat({ message, plan }: Told): What {
  const at = message.findLastIndex(({ said }) => about.includes(said));
  const topic = at < 1 ? [] : topicBehind(message, at - 1).map(({ said }) => said);
  if (!topic.length) return { kind: 'stop' };
  const known = tellsOf(topic, plan, { on: null, isNew: true });
  return known ? { place: { key: known.key, name: known.name } } : { kind: topic.join(' ') };
}

const art = /(?<!\p{L})art(?:s?y)?(?!\p{L})|kunst|(?<!\p{L})arte(?!\p{L})|beaux-arts/u;
/** "An art museum" is none for natural history. */
function isOfArt(token: Token, message: Token[]): boolean {
  const at = message.indexOf(token);
  return (
    token.value === 'museum' &&
    message
      .slice(Math.max(0, at - 1), at + 2)
      .some(({ is, said }) => /^kinds?$/.test(is) && art.test(said))
  );
}

/** Which one is meant of those that the plan doesn't have: "a church made of bones", "the tower with the babies". */
export function whichNew(token: Token, told: Told, on: Days): What | undefined {
  const { message, plan } = told;
  const kind = token.value as string;
  const topic = topicOf(message, message.indexOf(token)).map(({ said }) => said);
  const known = topic.length
    ? tellsOf(topic, plan, { kind, on })
    : (namedBeside(token, told) ?? describedBy(toldBeside(token, message), plan, { kind, on }));
  const before = message[message.indexOf(token) - 1];
  // "Another museum with statues" is none of the plan.
  const named = message.slice(0, message.indexOf(token)).findLast(({ is }) => is !== '-');
  const isOther = /^(?:more|other|also)$/.test(named?.is ?? '');
  const isPlanned = stopsOn(plan, null).some(({ stop }) => stop.key === known?.key);
  const place = isOther && isPlanned ? undefined : known;
  // "A cheese market" sells no flowers.
  if (!place && kind === 'market' && before?.is === 'dish') return { kind: 'foodmarket' };
  // "The football museum", which nobody knows, isn't any other one.
  const isSome = /^(?:\?|tell)$/.test(before?.is ?? '') && !isQuality(before!.said);
  if (!place && kind === 'museum' && isSome) return { kind: `${before!.said} ${token.said}` };
  // "A whisky distillery" is no bar, where the guide has a place for that.
  const isNoun = message[message.indexOf(token) + 1]?.is === '?';
  const made = kind === 'bar' && (isNoun || token.isDone) ? token.told?.[0] : undefined;
  const own = place ?? made;
  if (own) return { place: { key: own.key, name: own.name } };
  // Nobody who asks for that wants any museum.
  if (topic.length) return { kind: topic.join(' ') };
  return !token.isThe && isOfArt(token, message) ? { kind: 'art' } : undefined;
}
