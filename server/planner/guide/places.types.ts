export type Weekday = 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat' | 'sun';
/** "always", or for each weekday its windows, "09:30-18:00". A close before the opening is past midnight. */
export type WeekHours = 'always' | Record<Weekday, string[]>;

/** A span of the year, "MM-DD" to "MM-DD" with both ends, in which a place keeps other hours. */
export interface Season {
  from: string;
  to: string;
  closed?: boolean;
  /** Closes this early, "16:30". */
  closes?: string;
}

interface Spot {
  id: number;
  name: string;
  lat: number;
  lng: number;
}

export interface Sight extends Spot {
  local_name?: string;
  kind: string;
  address: string;
  minutes: number;
  hours: WeekHours;
  seasons?: Season[];
  closed_note?: string;
  /** 0 free, 1 cheap, 2 as museums are, 3 dear, 4 a splurge. */
  price: number;
  tags: string[];
  indoor: boolean;
  /** One gets there, or sees the best of it, without stairs, however high it is. */
  step_free?: true;
  best: 'morning' | 'midday' | 'afternoon' | 'evening' | 'any';
  summary: string;
  history?: string;
  tips?: string;
  photo_spots?: string;
  food?: string;
}

export interface DayTrip extends Sight {
  travel: 'train' | 'bus' | 'car' | 'boat';
  /** One way. */
  travel_minutes: number;
}

export interface Restaurant extends Spot {
  area: string;
  /** Where the guide knows the street. */
  address?: string;
  cuisine: string;
  price: number;
  hours: WeekHours;
  seasons?: Season[];
  /** Dishes that people go there for, where the summary doesn't name them. */
  known_for?: string[];
  summary: string;
}

export interface Hotel extends Spot {
  area: string;
  stars: number;
  price: number;
  summary: string;
}

export interface Area extends Spot {
  summary: string;
}

export interface Airport extends Spot {
  iata: string;
}

export interface Station extends Spot {
  /** Where that isn't trains. */
  serves?: 'bus' | 'boat';
}

export interface CityRecord {
  id: number;
  city: string;
  local_name?: string;
  country: string;
  country_code: string;
  timezone: string;
  currency: string;
  languages: string[];
  lat: number;
  lng: number;
  summary: string;
  best_months: number[];
  airports: Airport[];
  station: Station;
  /** Where trains from the south end, when that is another one. */
  southern_station?: Station;
  /** Where buses and ships leave, when people go to other towns by them. */
  other_stations?: Station[];
  /** How people get about for longer ways, when that isn't the bus. */
  transit?: 'train' | 'boat' | 'car';
  /** A valley or a park: no city stands there. */
  wild?: true;
  areas: Area[];
  sights: Sight[];
  restaurants: Restaurant[];
  stays: Hotel[];
  day_trips: DayTrip[];
  /** No plan has these by itself: a trip takes them in when somebody asks for them. */
  asked: { sights: Sight[]; restaurants: Restaurant[]; day_trips?: DayTrip[] };
}

/** A town that our guide has no places for. */
export interface PlainTown extends Spot {
  country_code: string;
  /** Other towns of the name may be meant, so the trip says which one it is. */
  inDoubt?: boolean;
  /** Of an American town with namesakes in other states. */
  state?: string;
}

export type AnyPlace =
  | { type: 'town'; place: PlainTown }
  | { type: 'city'; place: CityRecord }
  | { type: 'sight'; place: Sight }
  | { type: 'day_trip'; place: DayTrip }
  | { type: 'restaurant'; place: Restaurant }
  | { type: 'hotel'; place: Hotel }
  | { type: 'area'; place: Area }
  | { type: 'airport'; place: Airport }
  | { type: 'station'; place: Station };
