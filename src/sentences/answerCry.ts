import { callsForHelp, mayNeedHelp, tellsOfHarm } from './emergencies/callsForHelp';
import { givesHelp, pharmacyIn, placeOfHelp } from './emergencies/helpNamed';
import { languagesOf } from './languages';
import { DENSE } from './learned/stretches';
import { plainRequest } from './plainRequest';
import { knownArgs, readArgs } from './readArgs';
import type { Answer, Asked } from './steps.types';
import { clausesOf, hear, readWay, says } from './understand';

const QUOTED = /"[^"]+"|“[^”]+”|„[^“”]+[“”]|«[^»]+»|「[^」]+」|『[^』]+』/g;

/** What is said before a wish for a translation: "My wife fainted how do you say ambulance". */
function beforeTranslated(request: string): string {
  const { text } = plainRequest(request);
  const placeOf = (list: string) =>
    languagesOf(text).flatMap((language) => language.list(list).exec(text)?.index ?? [])[0];
  const at = placeOf('asksForWords');
  if (at === undefined) return request;
  // "Help me" of "Help me translate the menu" calls nobody.
  if (!mayNeedHelp(request)) return '';
  // In Chinese, Japanese and Korean, what is to be translated stands before the question for it.
  return text.slice(0, DENSE.test(text) ? (placeOf('aid') ?? 0) : at);
}

/** "How do you say I need a doctor?" calls nobody; "My wife fainted, how do you say ambulance?" does. */
function whatHappened({ text, reading }: Asked): string {
  // 'What does "danger de mort" mean?', "Translate: Help, I need a doctor"
  const isTranslation = reading?.row.to === 'LiveTranslate';
  const told = isTranslation ? text.replace(QUOTED, ' ').replace(/[:：][^.?!。？！]*/g, ' ') : text;
  // "Wie sagt man, dass ich einen Arzt brauche?"
  const clauses = clausesOf(told.replace(/,(?= dass )/g, ''));
  const happened = clauses.map(beforeTranslated);
  return happened.every((clause, at) => clause === clauses[at]) ? told : happened.join(', ');
}

/** What somebody who needs help has to tell others, who speak another language. */
function wordsToTell(request: string): string | undefined {
  const { text, said } = plainRequest(request);
  const words = languagesOf(text).flatMap(
    (language) => language.list('toTell').first(text)?.groups?.say ?? [],
  )[0];
  if (!words) return undefined;
  const from = text.lastIndexOf(words);
  return said(from, from + words.length).replace(/[\s?？؟]+$/, '');
}

const isNearby = ({ reading }: Asked) => reading?.row.args.courtesy === 'nearby';

const ERRANDS = ['whereOne', 'needsCash', 'leavesBags', 'washesClothes'];

/** "There's a fire" of "I need a taxi, there's a fire" */
function toldBesideErrand(request: string): string {
  const { text } = plainRequest(request);
  const errands = languagesOf(text).flatMap(({ list }) =>
    ERRANDS.flatMap((name) => list(name).all(text)),
  );
  return errands.reduce((rest, [errand]) => rest.replace(errand, ', '), text);
}

/** "I need cash" sounds urgent, and is no trouble. "Is there a hospital nearby?" may be. */
const isErrand = (asked: Asked) =>
  isNearby(asked) && !givesHelp(asked.text) && !mayNeedHelp(toldBesideErrand(asked.text));

/** Whether trouble is hinted at, though nobody calls for help. */
export function isMaybeTrouble(asked: Asked): boolean {
  if (isErrand(asked)) return false;
  if (mayNeedHelp(whatHappened(asked))) return true;
  // "How do you say my son has swallowed a battery in Greek?" may be said in a moment.
  const isTranslation = asked.reading?.row.to === 'LiveTranslate';
  const said = isTranslation ? asked.text.replace(QUOTED, ' ') : asked.text;
  return callsForHelp(said) && tellsOfHarm(said);
}

/** The map knows the nearest one, and the numbers stand below the way there. */
const wayToPharmacy = (query: string, place: string): Answer => ({
  command: 'AnswerQuestion',
  args: { query, courtesy: 'nearby', about: 'shop', place },
  mayNeedHelp: true,
});

/** "Where is the nearest pharmacy?" and "Which pharmacy is open now?" ask for the way there. */
function answerPharmacy(asked: Asked): Answer | null {
  const { text, reading } = asked;
  const { to, args } = reading?.row ?? {};
  const isOpen = !to || (to === 'AnswerQuestion' && !args?.courtesy);
  const isOther = !isOpen || (!!args?.about && args.about !== 'hours');
  if (!isNearby(asked) && (isOther || !mayNeedHelp(text))) return null;
  const isWorse = tellsOfHarm(text) && callsForHelp(text);
  const place = isWorse ? undefined : pharmacyIn(text);
  return place ? wayToPharmacy(text, place) : null;
}

/** "I'm lost, take me to my hotel" is an order to be led there; "take me to a hospital" needs help. */
export function answerCry(asked: Asked): Answer | null {
  const say = wordsToTell(asked.text);
  if (say && [say, asked.text].some(callsForHelp))
    return { command: 'LiveTranslate', args: { page: 'phrase', say }, mayNeedHelp: true };
  const pharmacy = answerPharmacy(asked);
  if (pharmacy) return pharmacy;
  const text = whatHappened(asked);
  if (isErrand(asked) || !callsForHelp(text)) return null;
  const ways = clausesOf(text).flatMap((clause) => {
    const heard = hear(text, clause);
    const order = readWay(heard);
    return order ? [readArgs('DirectionsToDestination', heard, order)] : [];
  });
  const way = ways.find(({ destination }) => destination);
  const place = String(way?.destination ?? '');
  const remedies = pharmacyIn(place);
  if (remedies) return wayToPharmacy(asked.text, remedies);
  const isLost = says('lost', plainRequest(text).text);
  if (way && isLost && !givesHelp(place) && !tellsOfHarm(text))
    return { command: 'DirectionsToDestination', args: way, mayNeedHelp: true };
  const helper = placeOfHelp(text);
  // "Us" is left out around names.
  const american = /\bUS .+$/.exec(helper ?? '')?.[0];
  const destination = american ?? (givesHelp(place) ? place : (helper ?? pharmacyIn(text)));
  const args = { query: asked.text, page: 'safety', ...knownArgs({ destination }) };
  return { command: 'AnswerQuestion', args };
}
