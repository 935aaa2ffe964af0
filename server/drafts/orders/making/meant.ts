import { closest } from '../../../planner/reading/misspelt';
import { isKnownWord } from '../../../planner/words/lexicon';
import { isPhrase } from '../noNames';
import { areaOf, isCommon, isNounOfKind, placeNames, type NamedPlace } from '../placeNames';
import type { SeenPlan } from '../seenPlan';
import { isStrange, type Token } from '../token';
import { isQuality } from '../toldWords';
import { describedBy } from '../tokens/described';

/** "The Arc" is one that they see. */
const [shortest, shortestOnPlan] = [4, 3];

const slipsIn = (text: string) => Math.ceil(text.length / 5);

/** A "Moco Museum" isn't the Miró Museum, though most of their letters are the same. */
function isEachMeant(said: string, name: string): boolean {
  const [words, others] = [said.split(' '), name.split(' ')];
  return (
    words.length !== others.length ||
    words.every((word, at) => word === others[at] || closest(word, [others[at]!], slipsIn(word)))
  );
}

/** "Tate" of "Tate Modern", and "coliseum" */
function placeMeant(said: string, plan: SeenPlan): NamedPlace | undefined {
  if (said.length < shortestOnPlan) return undefined;
  const all = placeNames(plan);
  const own = plan.days.flatMap(({ stops }) => stops.map(({ key }) => key));
  // "Saint-Germain" of "Saint-Germain-des-Prés"
  const apart = (name: string) => ` ${name.replace(/-/g, ' ')} `;
  const holds = (name: string) => apart(name).includes(apart(said));
  const named = all.flatMap((names) =>
    [...names].flatMap(([name, one]) => (holds(name) ? [one] : [])),
  );
  const found = [...new Map(named.map((one) => [one.key, one])).values()].filter(
    (one) => areaOf(one) !== said,
  );
  const standing = found.filter(({ key }) => own.includes(key));
  if (standing.length === 1) return standing[0];
  // "The canals", where they have a canal cruise
  const one = !standing.length && said.length > shortest && /^(.+)s$/.exec(said)?.[1];
  const alike = one ? placeMeant(one, plan) : undefined;
  if (alike && own.includes(alike.key)) return alike;
  if (said.length < shortest) return undefined;
  if (found.length === 1) return found[0];
  // "Cooking" is a word, and no slip of "Cookies".
  if (found.length || isKnownWord(said)) return undefined;
  for (const names of all) {
    const name = closest(said, [...names.keys()], slipsIn(said));
    if (name && isEachMeant(said, name)) return names.get(name);
  }
  return undefined;
}

const isOfNames = (token: Token | undefined): token is Token =>
  !!token && isStrange(token) && !isQuality(token.said);
/** What somebody wants of a place is in no name. */
const wanted = /^(?:quiet|indoors|hidden|local|romantic|photos|gratis|family|gaudi)$/;
const isNamed = (token: Token | undefined) =>
  (token?.is === 'kind' && !wanted.test(token.value as string)) || isOfNames(token);
const isSmall = (token: Token | undefined) => token?.is === '-' || token?.is === 'the';

/** How far a name goes on from here: "Baths of Caracalla", "Zorblat Museum". */
function endOf(message: Token[], at: number, by: 1 | -1): number {
  if (isNamed(message[at + by])) return endOf(message, at + by, by);
  const next = [2, 3].find((far) => !isSmall(message[at + far * by]));
  if (!next || !isSmall(message[at + by]) || !isOfNames(message[at + next * by])) return at;
  return endOf(message, at + next * by, by);
}

/** "The wax museum", "le musée du carrosse": the kind belongs to a name that no list knows. */
function isOfName(message: Token[], at: number): boolean {
  const { is, isThe, isA } = message[at]!;
  const [before, next] = [
    message[at - 1],
    message.slice(at + 1).find(({ is: one }) => one !== '-'),
  ];
  if (is !== 'kind') return false;
  // "Leather shopping" is no name.
  const isBehind = isOfNames(before) && !before.told && !isThe && !isA;
  return isBehind || (isOfNames(next) && !!next.isOf);
}

/**
 * The place that one word of a name means: the "Royal Botanical Garden" isn't the Royal Palace, nor the "Haus des
 * Meeres" the Haus der Musik, and the baths of one emperor aren't those of another.
 */
function placeOf(word: string, name: Token[], plan: SeenPlan): NamedPlace | undefined {
  const isAny = isCommon(word) || isPhrase(word) || isNounOfKind(word);
  const place = isAny ? undefined : placeMeant(word, plan);
  if (!place) return undefined;
  const names = placeNames(plan).flatMap((all) =>
    [...all].flatMap(([one, { key }]) => (key === place.key ? one.split(' ') : [])),
  );
  // Nor are the "Terme di Caracalla" those of Diocletian, and "The Lion King" isn't The Red Lion.
  const isOfAnother = ({ is, said }: Token) =>
    is === '?' &&
    said.length >= shortest &&
    (isKnownWord(word) || !isKnownWord(said)) &&
    !isPhrase(said) &&
    !closest(said, names);
  const isOther = name.some(
    (one) =>
      (one.is === 'kind' && !place.kinds.includes(one.value as string)) ||
      (one.said !== word && !names.includes(one.said) && isOfAnother(one)),
  );
  return isOther ? undefined : place;
}

/** "A cooking class" is none of the markets where people cook, and "run" tells of no place. */
const isTelling = ({ is, said, isDone }: Token) =>
  !isDone && is !== 'kind' && (is !== '?' || said.length > 3);

/** "A leather workshop" is no leather market, and "un atelier de pâtisserie" not the Atelier des Lumières. */
const isDoneBeside = (message: Token[], at: number): boolean =>
  !!message[at]!.isDone &&
  message.slice(Math.max(0, at - 2), at + 3).filter(({ isDone }) => isDone).length > 1;

/** A word that no list knows, where a place is meant: with those beside it, it may be a part of its name. */
export function named(message: Token[], at: number, plan: SeenPlan): Token {
  // "Traditional", of a coffee house
  if (isStrange(message[at]!) && isQuality(message[at]!.said)) {
    const kind = [message[at + 1], message[at - 1]].find((one) => /^kinds?$/.test(one?.is ?? ''));
    if (kind) return kind;
  }
  if (!isStrange(message[at]!) && !isOfName(message, at)) return message[at]!;
  if (/^(?:city|town|stadt|ville|ciudad)$/.test(message[at]!.said)) return message[at]!;
  const own = message.slice(endOf(message, at, -1), endOf(message, at, 1) + 1);
  const said = own
    .map((one) => one.said)
    .join(/^[\p{Script=Han}\p{Script=Katakana}]/u.test(message[at]!.said) ? '' : ' ');
  const isDone = isDoneBeside(message, at);
  const place =
    (isDone && own.length === 1 ? undefined : placeMeant(said, plan)) ??
    (isDone ? undefined : placeOf(message[at]!.said, own, plan)) ??
    (own.every(isTelling) ? describedBy(own.filter(isStrange), plan) : undefined);
  return place ? { is: 'place', value: place, said } : { is: '?', said };
}
