import { isSpending } from './changes/spending';
import {
  beforeTranslated,
  callsForHelp,
  givesHelp,
  hears,
  isHurried,
  isWayEnough,
  mayNeedHelp,
  placeOfHelp,
} from './emergencies/callsForHelp';
import { CRIES, PERSONAL } from './emergencies/signs';
import { knownArgs, readArgs } from './readArgs';
import type { Answer, Asked } from './steps.types';
import { clausesOf, hear, readWay, says, understand } from './understand';

const QUOTED = /"[^"]+"|“[^”]+”|„[^“”]+[“”]|«[^»]+»|「[^」]+」|『[^』]+』/g;

/** What a part of a request tells of now. What is to be noted or kept in mind is no trouble. */
function toldIn(clause: string): string {
  if (isSpending(clause)) return hears(PERSONAL, clause) ? clause : '';
  const told = beforeTranslated(clause);
  if (told !== clause) return told;
  // "What's a doctor in Italian?"
  const { heard, reading } = understand(clause);
  return reading?.row.args.page === 'phrase' ? heard.text.slice(0, reading.found.index) : clause;
}

/** "How do you say I need a doctor?" calls nobody; "My wife fainted, how do you say ambulance?" does. */
function whatHappened({ text, reading }: Asked): string {
  if (reading?.row.args.courtesy === 'alarms') return hears(PERSONAL, text) ? text : '';
  // 'What does "danger de mort" mean?', "Translate: Help, I need a doctor"
  const isTranslation = reading?.row.to === 'LiveTranslate';
  const told = isTranslation ? text.replace(QUOTED, ' ').replace(/[:：][^.?!。？！]*/g, ' ') : text;
  const clauses = clausesOf(told);
  const happened = clauses.map(toldIn);
  return happened.every((clause, at) => clause === clauses[at]) ? told : happened.join(', ');
}

/** Whether trouble is hinted at, though nobody calls for help. */
export const isMaybeTrouble = (asked: Asked): boolean =>
  mayNeedHelp(asked.text) && mayNeedHelp(whatHappened(asked));

/** "I'm lost, take me to my hotel" is an order to be led there; "take me to a hospital" needs help. */
export function answerCry(asked: Asked): Answer | null {
  const request = asked.text;
  if (!callsForHelp(request)) return null;
  // "Take me to my hotel": a clear order needs more than an urgent sound.
  const isOrder = !!asked.reading && asked.reading.row.to !== 'AnswerQuestion';
  if (isOrder && !hears(CRIES, request)) return null;
  const text = whatHappened(asked);
  // "How do you say he's not breathing, quick, it's my dad"
  const isUrgent = isHurried(request) && hears(PERSONAL, request);
  if (!isUrgent && !callsForHelp(text)) return null;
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
