import { languagesOf } from '../languages';
import { hear } from '../understand';
import type { Aim } from './aimOf';
import { tellsOfStay } from './placeAndTime';

interface Plain {
  aim: Aim;
  /** Lists of `plainWords.json` and of others, of which each has to be heard. */
  says: string[];
  unless?: string[];
  /** Only where a town and the days there are named, or where they aren't. */
  isStay?: boolean;
  isAsked?: boolean;
  /** Only where nothing else follows: "My son is six, four days in Vienna". */
  isWhole?: boolean;
  /** Only where it sounds like one of these. */
  heard?: Aim[];
}

const HAS_PARTS = /(?:[,;،؛、，；。!！]|(?<!\d)\.)\s*[^\s.!！。]/u;

/** The first that fits decides. */
const PLAIN: Plain[] = [
  // "Jump to Friday" moves nothing there.
  { aim: 'day', says: ['opensDay'], unless: ['asksIfOpen'] },
  // "Hopefully it won't rain on Tuesday"
  { aim: 'told', says: ['hopedWeather'] },
  // "I pick the car up from the garage on Thursday" and "16 degrees for Thursday" change no plan.
  {
    aim: 'told',
    says: ['chores', 'week'],
    unless: ['dayOrder', 'putVerb', 'keptFree', 'freesDay', 'planOrder', 'no'],
    isAsked: false,
    heard: ['change', 'told', 'other'],
  },
  // "Have you put the castle in?"
  { aim: 'day', says: ['hasDone'], isAsked: true },
  // "Are four days enough for Lisbon? Then arrange it", but not "Will four days do for Lisbon?"
  { aim: 'trip', says: ['span', 'isEnough', 'arrangesIt'], heard: ['trip', 'other'] },
  { aim: 'other', says: ['span', 'isEnough'], heard: ['trip'] },
  // "My dream is Patagonia, suggest a route"
  { aim: 'trip', says: ['dreamsOf', 'arrangesIt'] },
  // "I'd love to see Porto one day" and "Torn between Seville and Granada" ask for no trip yet.
  { aim: 'told', says: ['someday'], unless: ['arrangesIt', 'freesDay', 'keptFree', 'putVerb'] },
  { aim: 'told', says: ['undecided'], unless: ['arrangesIt'] },
  // "Please don't change anything"
  { aim: 'told', says: ['keepsAll'] },
  // "Frohe Weihnachten!" goes nowhere, and neither does who stays at home.
  { aim: 'told', says: ['greetsFeast'], isStay: false },
  { aim: 'told', says: ['staysHome'], unless: ['arrangesIt'], isWhole: true, heard: ['trip'] },
  // "My passport expires in March" wants to see no papers.
  { aim: 'told', says: ['papersTold'], isAsked: false },
  // "Do we need a passport?" asks about the border.
  { aim: 'other', says: ['needsPapers'], isAsked: true, heard: ['papers'] },
  // No plan tells whether one has to book a table.
  { aim: 'other', says: ['asksToBook'], heard: ['day', 'papers', 'change'] },
  // "My brother will be in Athens from 3 to 9 June"
  {
    aim: 'told',
    says: ['othersStay'],
    unless: ['arrangesIt', 'wantsMore', 'selfTravels'],
    isWhole: true,
    isAsked: false,
    heard: ['trip', 'other'],
  },
  // "The plumber comes tomorrow at 8"
  {
    aim: 'told',
    says: ['errands'],
    unless: ['dayOrder', 'putVerb', 'keptFree', 'freesDay', 'planOrder', 'no'],
    isStay: false,
    isAsked: false,
    heard: ['trip', 'change'],
  },
  // "Flights to Athens are booked, 7 to 12 May, what must one see?"
  { aim: 'trip', says: ['haveBooked', 'whatThere'], isStay: true },
  // "Friday looks exhausting, tone it down"
  { aim: 'change', says: ['tiring', 'lighten'] },
  // "I'm tired, can we drop something?"
  { aim: 'change', says: ['dropsAny'] },
  // "Why don't we visit the abbey on Monday?"
  { aim: 'change', says: ['suggests', 'week'], unless: ['trip', 'span'] },
  // "The harbour instead of the palace, I want to see it" is no way to the harbour.
  { aim: 'change', says: ['inPlaceOf'], heard: ['change'] },
  // "Somewhere cheaper for dinner" measures by what is planned, and "… near here" doesn't.
  { aim: 'change', says: ['cheaper', 'meals'], unless: ['near', 'asksAboutPrices'] },
];

/** What the words alone say, however a request sounds like something else. Null where they leave it open. */
export function plainAim(request: string, heard: Aim): Aim | null {
  const { text } = hear(request);
  const languages = languagesOf(text);
  const isSaid = (name: string) => languages.some(({ list }) => list(name).test(text));
  const plain = PLAIN.find(
    ({ says, unless = [], isStay, isAsked, isWhole, heard: sounds = [heard] }) =>
      sounds.includes(heard) &&
      languages.some(({ list }) => says.every((name) => list(name).test(text))) &&
      !unless.some(isSaid) &&
      !(isWhole && HAS_PARTS.test(request)) &&
      (isAsked === undefined || isAsked === text.includes('?')) &&
      (isStay === undefined || isStay === tellsOfStay(request)),
  );
  return plain?.aim ?? null;
}
