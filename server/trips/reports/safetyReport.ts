/*
 * Builds the safety report of a trip from fixed facts about its countries, in the reader's
 * language. Codes are first narrowed to the countries with facts; the report then takes the
 * highest level among them and adds up their alerts, tips and sources.
 */
import type { SafetyAlert } from '../../../src/records/tripReports';
import { emergencyNumbers } from '../../../src/sentences/emergencies/countries';
import type { TripWords } from '../../planner/words/tripWords';
import countries from './countries.json';

/**
 * The order matters: from low to high, as the highest level is searched from the end.
 */
const LEVELS = ['low', 'moderate', 'elevated'] as const;
type Level = (typeof LEVELS)[number];
type Country = keyof typeof countries;

/**
 * Looks only at the table's own keys, so a code such as "constructor" is not taken for a country.
 * Null gives an empty list.
 */
export const knownCountries = (codes: string[] | null | undefined): Country[] =>
  (codes ?? []).filter((code): code is Country => Object.hasOwn(countries, code));

/**
 * What travellers are told about the countries of the guide. It counts no incidents, so there are no
 * trends in it.
 */
export function safetyReport(codes: Country[], words: TripWords): SafetyAlert {
  const facts = codes.map((code) => countries[code]);
  // One country is enough to raise the level: low and elevated together give elevated. Without
  // countries it is low.
  const highest = (of: 'crime' | 'health'): Level =>
    LEVELS.findLast((level) => facts.some((country) => country[of] === level)) ?? 'low';
  const crime = highest('crime');
  const has = (alert: string) => facts.some(({ alerts }) => (alerts as string[]).includes(alert));
  // One line of emergency numbers for each country, then a single one on water: tap water is
  // recommended only if it is fit to drink in all of them.
  const tips = [
    ...codes.map((code) =>
      words.say('safety_numbers', {
        place: words.country(code) ?? code,
        ...emergencyNumbers(code),
      }),
    ),
    words.say(
      facts.every(({ tap_water }) => tap_water) ? 'safety_tap_water' : 'safety_bottled_water',
      {},
    ),
  ];
  // Theft is a low alert only where crime is low; mosquitoes are always moderate. Each advice must
  // be a full address, as its host becomes the title.
  return {
    crime_level: crime,
    disease_level: highest('health'),
    summary: words.say(`safety_${crime}`, {}),
    crime_trend: [],
    disease_trend: [],
    alerts: (['theft', 'mosquitoes'] as const).filter(has).map((alert) => ({
      title: words.say(`safety_${alert}`, {}),
      detail: words.say(`safety_${alert}_detail`, {}),
      severity: alert === 'theft' && crime === 'low' ? 'low' : 'moderate',
    })),
    tips: `<ul>${tips.map((tip) => `<li>${tip}</li>`).join('')}</ul>`,
    sources: facts.map(({ advice }) => ({
      title: new URL(advice).hostname.replace('www.', ''),
      url: advice,
    })),
  };
}
