import {
  beforeTranslated,
  callsForHelp,
  givesHelp,
  hears,
  isWayEnough,
  mayNeedHelp,
  placeOfHelp,
  wordsToTell,
} from './emergencies/callsForHelp';
import { WORSE_THAN_LOST } from './emergencies/signs';
import { knownArgs, readArgs } from './readArgs';
import type { Answer, Asked } from './steps.types';
import { clausesOf, hear, readWay, says } from './understand';

const QUOTED = /"[^"]+"|“[^”]+”|„[^“”]+[“”]|«[^»]+»|「[^」]+」|『[^』]+』/g;

/** "How do you say I need a doctor?" calls nobody; "My wife fainted, how do you say ambulance?" does. */
function whatHappened({ text, reading }: Asked): string {
  // 'What does "danger de mort" mean?', "Translate: Help, I need a doctor"
  const isTranslation = reading?.row.to === 'LiveTranslate';
  const told = isTranslation ? text.replace(QUOTED, ' ').replace(/[:：][^.?!。？！]*/g, ' ') : text;
  const clauses = clausesOf(told);
  const happened = clauses.map(beforeTranslated);
  return happened.every((clause, at) => clause === clauses[at]) ? told : happened.join(', ');
}

const withoutQuotes = ({ text, reading }: Asked) =>
  reading?.row.to === 'LiveTranslate' ? text.replace(QUOTED, ' ') : text;

/** Whether trouble is hinted at, though nobody calls for help. */
export function isMaybeTrouble(asked: Asked): boolean {
  if (!mayNeedHelp(asked.text)) return false;
  // "How do you say my son has swallowed a battery in Greek?" may be said in a moment.
  const said = withoutQuotes(asked);
  return mayNeedHelp(whatHappened(asked)) || (callsForHelp(said) && hears(WORSE_THAN_LOST, said));
}

/** "I'm lost, take me to my hotel" is an order to be led there; "take me to a hospital" needs help. */
export function answerCry(asked: Asked): Answer | null {
  const say = wordsToTell(asked.text);
  if (say && [say, asked.text].some((words) => callsForHelp(words)))
    return { command: 'LiveTranslate', args: { page: 'phrase', say }, mayNeedHelp: true };
  const isOrder = !!asked.reading && asked.reading.row.to !== 'AnswerQuestion';
  if (!callsForHelp(asked.text, isOrder)) return null;
  const text = whatHappened(asked);
  if (!callsForHelp(text)) return null;
  const ways = clausesOf(text).flatMap((clause) => {
    const heard = hear(text, clause);
    const order = readWay(heard);
    return order ? [readArgs('DirectionsToDestination', heard, order)] : [];
  });
  const way = ways.find(({ destination }) => destination);
  const place = String(way?.destination ?? '');
  if (way && isWayEnough(text, place, way.own === 'stay' || says('leadMe', text)))
    return {
      command: 'DirectionsToDestination',
      args: way,
      ...(hears(['lost', ...WORSE_THAN_LOST], text) && { mayNeedHelp: true }),
    };
  const helper = placeOfHelp(text);
  // "Us" is left out around names.
  const american = /\bUS .+$/.exec(helper ?? '')?.[0];
  const destination = american ?? (givesHelp(place) ? place : helper);
  const args = { query: asked.text, page: 'safety', ...knownArgs({ destination }) };
  return { command: 'AnswerQuestion', args };
}
