import type { DayItinerary } from '@/records/trip';
import cityNames from '@/sentences/cityNames.json';

type Names = Partial<Record<string, string | string[]>>;

const namesIn = (town: string): Names =>
  Object.hasOwn(cityNames, town) ? cityNames[town as keyof typeof cityNames] : {};

/** "Prague" for a day in "Prague, Czechia". */
export const townOfDay = ({ trip_region }: Pick<DayItinerary, 'trip_region'>): string =>
  trip_region?.split(/[,،、]/)[0]?.trim() ?? '';

/** What travellers call a town, in whichever language. */
export const namesOfTown = (town: string): string[] => [
  town,
  ...Object.values(namesIn(town)).flatMap((names) => names ?? []),
];

export const townIn = (language: string, town: string): string => {
  const name = namesIn(town)[language];
  return typeof name === 'string' ? name : town;
};
