import type { Diet, Sought, StayKind } from '../words/lexicon';
import type { CityRecord, DayTrip, PlainTown } from '../guide/places.types';
import type { Money } from './readBudget';
import type { OwnDay, OwnFlight, OwnHotel } from './ownPlan/ownPlan.types';

export interface PlanRequest {
  /** The traveller's words, in any of the eight languages. */
  query: string;
  focusTags: string[];
  /** Where the phone is, when it says so. */
  near?: { latitude: number; longitude: number };
  /** Today's date where the traveller is, "YYYY-MM-DD". */
  today: string;
  /** The language of the trip's own texts; places are described in English. */
  locale?: string;
}

/** What a traveller likes, whatever the place. */
export interface Taste {
  /** Focus tags, from the words and from the chosen ones. */
  interests: string[];
  /** Focus tags that the traveller would rather do without. */
  avoided: string[];
  /** And those of which a little is enough. */
  sparing?: string[];
  /** 1 thrifty, 2 in between, 3 generous. */
  budget: 1 | 2 | 3;
  pace: 'relaxed' | 'normal' | 'full';
  /** Where they'd like to sleep, if not in a hotel. */
  stay?: StayKind;
  /** Somebody can't walk far or climb. */
  gentle: boolean;
  /** They would rather not walk much, whether they can or not. */
  shortWays?: boolean;
  /** Somebody is afraid of heights. */
  staysLow?: boolean;
  /** Their days begin late. */
  sleepsIn?: boolean;
  /** What they can't or won't eat. */
  diets?: Diet[];
  /** A show takes the usual hours of dinner. */
  dinesEarly?: boolean;
  /** Ids of sights and trips out of town that the request names. */
  named: number[];
  /** Ids of the places to eat that it names. */
  tables?: number[];
  /** What it asks for one of: a zoo, an ice cream. */
  sought?: Sought[];
  /** Ids of those that the traveller doesn't want to see. */
  unwanted?: number[];
  adults: number;
  kids: number;
  /** Of the children, as far as the request says it. */
  ages?: number[];
}

/** What takes a whole day, what takes its evening, and what only keeps one in town. */
export type Occasion = 'ceremony' | 'show' | 'party';

/** When somebody works on a day of a trip, in minutes after midnight, or what the day is for. */
export interface Busy {
  from: number;
  to: number;
  occasion?: Occasion;
  /** The traveller has named the hour. */
  isSaid?: boolean;
}

/** What somebody has to be at on some days of a trip: a meeting, a wedding. */
export interface Engagement {
  kind: 'work' | Occasion;
  /** The words that say on which days; null where it has none of its own. */
  said: string | null;
  hours: Busy;
  /** "2 days of meetings" */
  count: number | null;
  /** "On the last day I have a workshop" */
  isLast: boolean;
  /** A day that is no date: "on the first day" */
  isPart: boolean;
  /** "On business": it takes the whole trip, unless something else is said of the work. */
  isTrip: boolean;
  /** In which clause it stands, and what follows there. */
  at: number;
  after: string;
}

export type WishedPlace =
  | { type: 'city'; city: CityRecord }
  | { type: 'town'; town: PlainTown }
  | { type: 'country'; code: string }
  | { type: 'region'; cities: CityRecord[]; towns: PlainTown[]; name: string };

export type Heading = 'north' | 'south' | 'east' | 'west';

/** A request as it was understood. */
export interface Wish {
  places: WishedPlace[];
  days: number;
  /** The days of each place, where the traveller named them. */
  stays: number[] | null;
  /** The traveller named the number of days, or dates that give it. */
  daysNamed: boolean;
  /** A weekend of which the date is open. */
  weekend: boolean;
  /** The trip ends in the town where it has begun, with so many days there. */
  lastDays?: number;
  fromDate: string | null;
  /** 1 to 12; null when neither dates nor a month were named. */
  month: number | null;
  taste: Taste;
  /** What the traveller wants to spend, when the request names a sum. */
  money?: Money | null;
  /** Where the trip leads, as in "from north to south". */
  heading: Heading | null;
  /** When the first day can begin and the last must end, in minutes after midnight. */
  begins: number | null;
  ends: number | null;
  /** When their plane or train home leaves. */
  leavesAt?: number | null;
  /** The hotel that a request names; it stands in the first of the places. */
  hotel: OwnHotel | null;
  /** What the request names and no plan holds. */
  missing?: ('no_rental_car' | 'nothing_booked')[];
  /** Names of places, as the traveller wrote them, that the planner doesn't know. */
  unknown?: string[];
  /** For each day, when the traveller works, or what it is for. */
  work?: (Busy | null)[];
  /** The traveller wants no plane where a train goes. */
  byTrain?: boolean;
  /** Said of the whole way from home, or only of the ways between the towns; unset where nobody can tell. */
  trainFrom?: 'home' | 'there';
  /** They say that they fly. */
  flies?: boolean;
  /** The trip is made by car: from home on, or in one that waits where the plane lands. */
  byCar?: 'from_home' | 'there';
  /** Where they start from, when the request names it. */
  home?: WishedPlace;
  /** Set when the planner chose the place itself. */
  placeReason?: 'near_you' | 'fits_wish';
  /** What the traveller has booked to fly. */
  flights?: OwnFlight[];
  /** What the traveller has planned already, for each day of the trip. */
  own?: OwnDay[];
}

/** One stay of a trip. */
export interface Leg {
  place: { type: 'city'; city: CityRecord } | { type: 'town'; town: PlainTown };
  days: number;
  /** Towns of the wish that one sees from here, and comes back to sleep. */
  outings?: { town: PlainTown; trip: DayTrip }[];
}
