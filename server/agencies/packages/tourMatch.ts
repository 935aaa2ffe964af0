import type { AgencyPackage } from '@/records/agencyPackage';
import type { Backend } from '../../core/backend';
import { allCities } from '../../planner/guide/places';
import type { TripWords } from '../../planner/words/tripWords';
import agencies from '../agencies.json';
import { reviewsOf } from '../agency/reviews';
import { type Agency, packageOf, profileOf, type Tour, toursOf } from '../agency/tours';
import neighbours from './neighbours.json';

/** What a traveller would like a tour to be, as far as it is known. */
export interface TourWish {
  countries: string[];
  start_on: string | null;
  days: number | null;
  travelers: number | null;
  /** One for each child. */
  ages: number[];
  /** The language that the guide should speak. */
  language: string | null;
  budget_cents: number | null;
}

const A_DAY = 86_400_000;
const FLEXIBLE_DAYS = 7;
const FLEXIBLE_LENGTH = 1;

const countryOf = ({ city }: Tour): string =>
  allCities().find((one) => one.city.toLowerCase() === city)!.country_code;

function isNear(country: string, { countries }: TourWish): boolean {
  const around: Partial<Record<string, string[]>> = neighbours;
  return countries.some((code) => around[country]?.includes(code));
}

const leadsTo = (wish: TourWish) => (tour: Tour) =>
  wish.countries.includes(countryOf(tour)) || isNear(countryOf(tour), wish);

/** The agencies that know the place or a country beside it. */
export const agenciesFor = (wish: TourWish): Agency[] =>
  agencies.filter((agency) => toursOf(agency).some(leadsTo(wish)));

function differencesOf(agency: Agency, tour: Tour, offer: AgencyPackage, wish: TourWish) {
  const { departure, price_cents } = offer;
  const { start_on, days, travelers, ages, language, budget_cents } = wish;
  const apart = departure && start_on && Date.parse(departure.start_date) - Date.parse(start_on);
  const differs: Record<string, unknown> = {
    nearby_region: !wish.countries.includes(countryOf(tour)),
    other_dates: apart && Math.abs(apart) > FLEXIBLE_DAYS * A_DAY,
    on_request: !departure,
    length: days && Math.abs(tour.days - days) > FLEXIBLE_LENGTH,
    language: language && !profileOf(agency).languages.includes(language),
    over_budget: budget_cents && price_cents > budget_cents,
    few_seats: departure && departure.seats_left < (travelers ?? 1),
    min_age: ages.some((age) => age < (tour.min_age ?? 0)),
    no_child_price: ages.length,
  };
  return Object.keys(differs).filter((code) => differs[code]);
}

/** Tours to where the traveller wants to go, those that differ least first. */
export function toursFor(backend: Backend, wish: TourWish): AgencyPackage[] {
  return agencies
    .flatMap((agency) => {
      const rating = reviewsOf(backend).rating(agency);
      return toursOf(agency)
        .filter(leadsTo(wish))
        .map((tour) => {
          const offer = packageOf(backend, agency, tour, rating);
          const differences = differencesOf(agency, tour, offer, wish);
          return { ...offer, min_age: tour.min_age ?? null, differences };
        });
    })
    .sort((one, other) => one.differences.length - other.differences.length);
}

/** What the tour costs all of them, or why it takes them not. */
export function withParty(offer: AgencyPackage, wish: TourWish, words: TripWords): AgencyPackage {
  const { travelers, ages } = wish;
  if (!travelers) return offer;
  const ok = !offer.differences?.includes('min_age');
  return {
    ...offer,
    party: {
      ok,
      reason: ok ? null : 'min_age',
      reason_text: ok ? null : words.say('tour_min_age', { age: offer.min_age ?? 0 }),
      children_ages: ages,
      travelers,
      total_cents: ok ? travelers * offer.price_cents : null,
    },
  };
}
