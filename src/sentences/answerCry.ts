import { isSpending } from './changes/spending';
import {
  beforeTranslated,
  callsForHelp,
  givesHelp,
  isWayEnough,
  mayNeedHelp,
  placeOfHelp,
  tells,
  withoutList,
} from './emergencies/callsForHelp';
import { LAUGHTER, MEANT, PERSONAL } from './emergencies/signs';
import { plainRequest } from './plainRequest';
import { knownArgs, readArgs } from './readArgs';
import type { Answer, Asked } from './steps.types';
import { clausesOf, hear, readWay, says, understand } from './understand';

const QUOTED = /"[^"]+"|“[^”]+”|„[^“”]+[“”]|«[^»]+»|「[^」]+」|『[^』]+』/g;

const ORDERS = /^(?:ModifyTrip|PlanTrip|Search|NavigateToUserTrip)/;

const saysIn = (clause: string, ...lists: string[]) =>
  lists.some((list) => says(list, plainRequest(clause).text));

/** "Put the restaurant Bomb on Saturday" */
function isOrder(clause: string): boolean {
  const { reading } = understand(clause);
  return !!reading && ORDERS.test(reading.row.to) && saysIn(clause, 'orders', 'edit');
}

/** Whether something alarming is over, happened to others, or only might happen. */
function isElsewhere(clause: string, isAsked: boolean): boolean {
  if (tells('once', clause) && !tells('lasts', clause)) return true;
  if (tells('story', clause) && !saysIn(clause, 'own')) return true;
  // "My wife fainted and I can't find the insurance card"
  const isWished = isAsked || saysIn(clause, 'orders', 'edit');
  return tells('caution', clause) && (isWished || !callsForHelp(clause, PERSONAL));
}

/** What a part of a request tells of now, and of trouble. */
function toldIn(clause: string, isAsked: boolean): string {
  if (!callsForHelp(clause)) return clause;
  if (isElsewhere(clause, isAsked)) return '';
  if (!callsForHelp(clause, MEANT) && (isAsked || isOrder(clause))) return '';
  return beforeTranslated(clause);
}

const isQuestion = (text: string, clause: string) =>
  /^\s*[?？؟]/.test(text.slice(text.indexOf(clause) + clause.length));

/** "How do you say I need a doctor?" calls nobody; "My wife fainted, how do you say ambulance?" does. */
function whatHappened({ text, reading }: Asked): string {
  // 'What does "danger de mort" mean?', "Translate: Help, I need a doctor"
  const isTranslation = reading?.row.to === 'LiveTranslate';
  const told = isTranslation ? text.replace(QUOTED, ' ').replace(/[:：][^.?!。？！]*/g, ' ') : text;
  const clauses = clausesOf(told);
  const happened = clauses.map((clause) => toldIn(clause, isQuestion(told, clause)));
  const rest = happened.every((clause, at) => clause === clauses[at]) ? told : happened.join(', ');
  // "Scrap the castle, my knees are killing me"
  return isSpending(text) || clauses.some(isOrder) ? withoutList('figures', rest) : rest;
}

/** Who laughs about it, or feels only "a bit dizzy", may need help. */
const isLight = (request: string, trouble: string) =>
  LAUGHTER.test(request) || !callsForHelp(withoutList('mild', trouble));

/** Whether trouble is hinted at, though nobody calls for help. */
export function isMaybeTrouble(asked: Asked): boolean {
  const trouble = whatHappened(asked);
  return callsForHelp(trouble) || (mayNeedHelp(asked.text) && mayNeedHelp(trouble));
}

/** "I'm lost, take me to my hotel" is an order to be led there; "take me to a hospital" needs help. */
export function answerCry(asked: Asked): Answer | null {
  const text = whatHappened(asked);
  // "How do you say he's not breathing, quick, it's my dad"
  const isUrgent = tells('hurry', asked.text) && callsForHelp(asked.text, PERSONAL);
  if (!isUrgent && (!callsForHelp(text) || isLight(asked.text, text))) return null;
  const ways = clausesOf(text).flatMap((clause) => {
    const heard = hear(text, clause);
    const order = readWay(heard);
    return order ? [readArgs('DirectionsToDestination', heard, order)] : [];
  });
  const way = ways.find(({ destination }) => destination);
  const place = String(way?.destination ?? '');
  if (way && isWayEnough(text, place, way.own === 'stay' || says('leadMe', text)))
    return { command: 'DirectionsToDestination', args: way };
  const helper = placeOfHelp(text);
  // "Us" is left out around names.
  const american = /\bUS .+$/.exec(helper ?? '')?.[0];
  const destination = american ?? (givesHelp(place) ? place : helper);
  const args = { query: asked.text, page: 'safety', ...knownArgs({ destination }) };
  return { command: 'AnswerQuestion', args };
}
