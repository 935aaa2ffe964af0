import customs from '../../../planner/guide/customs.json';
import type { CityRecord } from '../../../planner/guide/places.types';
import type { TextKey } from '../../../planner/words/tripWords';
import { knownPlace } from '../../../trips/hours/stopEntries';
import countries from '../../../trips/reports/countries.json';
import type { Topic } from '../../orders/questionTopics';
import { visitsOf } from '../../plan';
import { valueOf, whatsOf, type Question } from './asked';
import { sightsAsked } from './guideAsked';
import { withHolidays } from './holidaysAsked';
import { citiesAsked } from './tips/tipsAsked';
import { quoteOf } from './toldInGuide';

type Advice = (question: Question, city: CityRecord) => string | null;

const countryOf = ({ country_code: code }: CityRecord) => {
  const known = code as keyof typeof countries;
  return { ...countries[known], ...customs[known] };
};

const say =
  (key: TextKey): Advice =>
  ({ words }) =>
    words.say(key, {});

/** "Is it dangerous?" The guide may know of pickpockets on the very tram. */
const careOf: Advice = (question, city) => {
  const { crime, alerts } = countryOf(city);
  const { words } = question;
  const known = quoteOf(question) ?? words.say(`safety_${crime}` as TextKey, {});
  const isForThieves = (alerts as string[]).includes('theft');
  return [known, ...(isForThieves ? [words.say('advice_thieves', {})] : [])].join('\n');
};

const moneyOf: Advice = ({ words }, { city, currency }) => {
  const names = new Intl.DisplayNames([words.language], { type: 'currency' });
  const told = { place: words.place(city), currency: names.of(currency) ?? currency };
  return [words.say('answer_money', told), words.say('advice_exchange', {})].join('\n');
};

/** "Is a museum pass worth it?" That depends on what is planned. */
const passFor: Advice = ({ plan, words }) => {
  const paid = plan.days.flatMap(visitsOf).filter((stop) => {
    const known = knownPlace(stop);
    return known?.type === 'sight' && known.place.price > 0;
  });
  return words.say('advice_pass', { count: paid.length });
};

/** "Are the shops open on Sunday?" */
const shopsOf: Advice = (question, city) => {
  if (valueOf(question.tokens, 'kind') !== 'shopping') return null;
  const usual = question.words.say(`advice_shops_${countryOf(city).sundays}` as TextKey, {});
  return withHolidays(usual, question);
};

/** "Does the restaurant have parking?" asks for none near the hotel. */
const isOfPlace = ({ tokens }: Question) =>
  tokens.some((token) => !token.case && whatsOf(token).length);

/** What anybody could tell who knows the town, whatever is planned there. */
const luggage: Advice = ({ words }, { station }) =>
  words.say('advice_luggage', { station: station.name });
const advice: [Topic, Advice][] = [
  ['luggage', luggage],
  ['checkOut', luggage],
  ['exchange', moneyOf],
  ['cards', ({ words }, city) => words.say(`advice_cards_${countryOf(city).cards}` as TextKey, {})],
  ['tipping', ({ words }, city) => words.say(`advice_tip_${countryOf(city).tips}` as TextKey, {})],
  [
    'water',
    ({ words }, city) =>
      words.say(countryOf(city).tap_water ? 'safety_tap_water' : 'safety_bottled_water', {}),
  ],
  ['danger', careOf],
  ['toilets', say('advice_toilets')],
  ['guide', say('advice_guide')],
  ['visa', say('advice_visa')],
  ['railPass', say('advice_rail_pass')],
  ['shoesOff', say('advice_shoes_off')],
  ['printed', say('advice_printed')],
  ['sockets', ({ words }, city) => words.say('advice_plugs', { types: countryOf(city).sockets })],
  [
    'english',
    ({ words }, { languages }) => {
      const names = new Intl.DisplayNames([words.language], { type: 'language' });
      const spoken = words.list(languages.map((one) => names.of(one) ?? one));
      return [spoken, words.say('advice_english', {})].join('\n');
    },
  ],
  ['pass', passFor],
  ['dayPass', say('advice_day_pass')],
  ['taxi', say('advice_taxi')],
  [
    'errands',
    (question, city) => (isOfPlace(question) ? null : say('advice_reception')(question, city)),
  ],
  [
    'bags',
    (question, city) => (sightsAsked(question).length ? say('advice_bags')(question, city) : null),
  ],
  [
    'photos',
    (question, city) =>
      // "Where's a good spot to take photos?"
      question.is('served') ? null : (quoteOf(question) ?? say('advice_photos')(question, city)),
  ],
  ['open', shopsOf],
  [
    'around',
    (question, city) =>
      isOfPlace(question)
        ? null
        : say(question.is('climb') ? 'advice_lifts' : 'advice_around')(question, city),
  ],
];

/** "Do we tip there?", "where can we leave our bags?"; null for what is no such thing. */
export function townAdvice(question: Question): string | null {
  const [city] = citiesAsked(question);
  if (!city) return null;
  for (const [topic, tell] of advice) {
    const told = question.is(topic) ? tell(question, city) : null;
    if (told) return told;
  }
  return null;
}
