import type { Trip } from '@/records/trip';

/** A trip, as far as it says where it leads. */
export type Abroad = Pick<Trip, 'country_codes'> & {
  trip?: Pick<Trip, 'country_codes'> | null;
};

/** The countries of a trip ("PT"). Backends write them small, too. */
export const countriesOf = ({ country_codes, trip }: Abroad): string[] =>
  (country_codes ?? trip?.country_codes ?? [])
    .filter((code) => !!code)
    .map((code) => code.toUpperCase());
