import type { AffiliateConfig, PartnerIdEntry, ReferralEntry } from '@/records/affiliateConfig';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';

import { agesIn } from '../prices/travellers';
import { addressWith } from './partnerAddress';
import { partnerSite } from './partnerSites';
import type { partnerTexts } from './partnerTexts';
import * as pages from './searchPages';

interface Wishes {
  flight: pages.FlightWish;
  hotel: pages.HotelWish;
  car: pages.CarWish;
  cruise: pages.CruiseWish;
  activity: pages.ActivityWish;
}

/** The page of a partner that is filled in from a search. */
export interface AffiliateLink {
  provider: string;
  type: string;
  url: string;
  /** The text on its button. */
  displayName: keyof typeof partnerTexts.rows;
}

/** Answers null for a partner that isn't to be offered. */
type Entrance<Wish> = (wish: Wish, config: AffiliateConfig) => string | null;
type Offered<Wish> = Omit<AffiliateLink, 'type' | 'url'> & { address: Entrance<Wish> };

const ENTRANCES = {
  expedia: `${partnerSite('expediaAffiliate')}/affiliate`,
  hotels_com: `${partnerSite('hotelsCom')}/affiliate`,
  vrbo: `${partnerSite('vrbo')}/affiliate`,
};

/** Through the entrance at which the partner notes who sent the traveller. */
const referred =
  <Wish>(
    site: keyof typeof ENTRANCES,
    entryOf: (config: AffiliateConfig) => ReferralEntry | undefined,
    page: (wish: Wish) => string,
  ): Entrance<Wish> =>
  (wish, config) => {
    const { enabled, camref, creativeref = '', adref = '' } = entryOf(config) ?? {};
    if (!enabled || !camref) return null;
    return addressWith(ENTRANCES[site], {
      siteid: site === 'expedia' ? camref : null,
      landingPage: encodeURIComponent(page(wish)),
      camref,
      creativeref,
      adref,
    });
  };

const withId =
  <Wish>(
    entryOf: (config: AffiliateConfig) => PartnerIdEntry | undefined,
    page: (wish: Wish, id: string) => string,
  ): Entrance<Wish> =>
  (wish, config) => {
    const { enabled, affiliate_id: id } = entryOf(config) ?? {};
    return enabled && id ? page(wish, id) : null;
  };

const PARTNERS: { [Type in keyof Wishes]: Offered<Wishes[Type]>[] } = {
  flight: [
    {
      provider: 'expedia',
      displayName: 'affiliate.book_on_expedia',
      address: referred('expedia', ({ expedia }) => expedia, pages.expediaFlights),
    },
  ],
  hotel: [
    {
      provider: 'expedia',
      displayName: 'affiliate.book_on_expedia',
      address: referred(
        'expedia',
        ({ expedia }) => expedia,
        (wish) => pages.hotelsOf('expedia', wish),
      ),
    },
    {
      provider: 'hotels_com',
      displayName: 'affiliate.book_on_hotels_com',
      address: referred(
        'hotels_com',
        ({ hotels_com }) => hotels_com,
        (wish) => pages.hotelsOf('hotelsCom', wish),
      ),
    },
    {
      provider: 'vrbo',
      displayName: 'affiliate.book_on_vrbo',
      address: referred('vrbo', ({ vrbo }) => vrbo, pages.vrboHomes),
    },
    {
      provider: 'agoda',
      displayName: 'affiliate.book_on_agoda',
      address: withId(({ agoda }) => agoda, pages.agodaHotels),
    },
  ],
  car: [
    {
      provider: 'expedia',
      displayName: 'affiliate.rent_on_expedia',
      address: referred(
        'expedia',
        ({ car_rental }) => car_rental,
        (wish) => pages.carsOf('expedia', wish),
      ),
    },
    {
      provider: 'hotels_com',
      displayName: 'affiliate.rent_on_hotels_com',
      address: referred(
        'hotels_com',
        ({ hotels_com }) => hotels_com,
        (wish) => pages.carsOf('hotelsCom', wish),
      ),
    },
  ],
  cruise: [
    {
      provider: 'expedia',
      displayName: 'affiliate.search_cruises_on_expedia',
      address: referred('expedia', ({ cruise }) => cruise, pages.expediaCruises),
    },
  ],
  activity: [
    {
      provider: 'viator',
      displayName: 'affiliate.book_on_viator',
      address: withId(({ viator }) => viator, pages.viatorTours),
    },
    {
      provider: 'getyourguide',
      displayName: 'affiliate.book_on_getyourguide',
      address: withId(({ getyourguide }) => getyourguide, pages.getYourGuideTours),
    },
  ],
};

/** The partners that sell what is searched for, as the backend's configuration allows. */
export function generateAffiliateLinks<Type extends keyof Wishes>(
  type: Type,
  wish: Wishes[Type],
  config: AffiliateConfig | null | undefined,
): AffiliateLink[] {
  if (!config?.enabled) return [];
  return PARTNERS[type].flatMap(({ address, ...link }) => {
    const url = address(wish, config);
    return url ? [{ ...link, type, url }] : [];
  });
}

/** For a search, or for one of its offers: then with its own airports and days. */
export function flightLinks(
  search: FlightSearchParams,
  config: AffiliateConfig | null | undefined,
  offer?: FlightOffer,
): AffiliateLink[] {
  const [out, back] = offer?.itineraries ?? [];
  // Days are taken as they are written: they are those of the airport.
  const dayOf = (itinerary?: typeof out) => itinerary?.segments[0]?.departure.at.slice(0, 10);
  const returnDate = search.one_way ? null : search.end_date || null;
  return generateAffiliateLinks(
    'flight',
    {
      origin: out?.segments[0]?.departure.iataCode ?? search.start_location,
      destination: out?.segments.at(-1)?.arrival.iataCode ?? search.end_location,
      departureDate: dayOf(out) ?? search.start_date,
      returnDate: offer ? (dayOf(back) ?? null) : returnDate,
      party: { adults: search.adults, children: agesIn(search.children_ages) },
    },
    config,
  );
}
