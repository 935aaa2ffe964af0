import {
  beforeTranslated,
  callsForHelp,
  givesHelp,
  hasCall,
  hears,
  isWayEnough,
  mayHaveCall,
  mayNeedHelp,
  pharmacyIn,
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
  if (mayHaveCall(clausesOf(whatHappened(asked)))) return true;
  if (!mayNeedHelp(asked.text)) return false;
  // "How do you say my son has swallowed a battery in Greek?" may be said in a moment.
  const said = withoutQuotes(asked);
  return mayNeedHelp(whatHappened(asked)) || (callsForHelp(said) && hears(WORSE_THAN_LOST, said));
}

/** The map knows the nearest one, and the numbers stand below the way there. */
const wayToPharmacy = (query: string, place: string): Answer => ({
  command: 'AnswerQuestion',
  args: { query, courtesy: 'nearby', about: 'shop', place },
  mayNeedHelp: true,
});

/** "Where is the nearest pharmacy?" and "Which pharmacy is open now?" ask for the way there. */
function answerPharmacy({ text, reading }: Asked): Answer | null {
  const { to, args } = reading?.row ?? {};
  const isNearby = args?.courtesy === 'nearby';
  const isOpen = !to || (to === 'AnswerQuestion' && !args?.courtesy);
  const isOther = !isOpen || (!!args?.about && args.about !== 'hours');
  if (!isNearby && (isOther || !mayNeedHelp(text))) return null;
  const isWorse = hears(WORSE_THAN_LOST, text) && callsForHelp(text);
  const place = isWorse ? undefined : pharmacyIn(text);
  return place ? wayToPharmacy(text, place) : null;
}

/** "I'm lost, take me to my hotel" is an order to be led there; "take me to a hospital" needs help. */
export function answerCry(asked: Asked): Answer | null {
  const say = wordsToTell(asked.text);
  if (say && [say, asked.text].some((words) => callsForHelp(words)))
    return { command: 'LiveTranslate', args: { page: 'phrase', say }, mayNeedHelp: true };
  const pharmacy = answerPharmacy(asked);
  if (pharmacy) return pharmacy;
  const isOrder = !!asked.reading && asked.reading.row.to !== 'AnswerQuestion';
  if (!callsForHelp(asked.text, isOrder) && !hasCall(clausesOf(asked.text))) return null;
  const text = whatHappened(asked);
  if (!callsForHelp(text) && !hasCall(clausesOf(text))) return null;
  const ways = clausesOf(text).flatMap((clause) => {
    const heard = hear(text, clause);
    const order = readWay(heard);
    return order ? [readArgs('DirectionsToDestination', heard, order)] : [];
  });
  const way = ways.find(({ destination }) => destination);
  const place = String(way?.destination ?? '');
  const remedies = pharmacyIn(place);
  if (remedies) return wayToPharmacy(asked.text, remedies);
  if (way && isWayEnough(text, place, way.own === 'stay' || says('leadMe', text)))
    return {
      command: 'DirectionsToDestination',
      args: way,
      ...(hears(['lost', ...WORSE_THAN_LOST], text) && { mayNeedHelp: true }),
    };
  const helper = placeOfHelp(text);
  // "Us" is left out around names.
  const american = /\bUS .+$/.exec(helper ?? '')?.[0];
  const destination = american ?? (givesHelp(place) ? place : (helper ?? pharmacyIn(text)));
  const args = { query: asked.text, page: 'safety', ...knownArgs({ destination }) };
  return { command: 'AnswerQuestion', args };
}
