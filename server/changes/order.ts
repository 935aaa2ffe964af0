/** A place of the plan or of the guide, by its key. */
export interface Place {
  key: string;
  name: string;
}

export type Meal = 'lunch' | 'dinner';
export type Part = 'morning' | 'afternoon' | 'evening';

/** What an order is about. */
export type What =
  | { place: Place }
  | { meal: Meal }
  /**
   * A kind of sight, or "stop" for whichever: "the museum" is one, "museums" are `all`, "the last stop" is the -1st.
   * What is put somewhere as a kind alone is new to the plan: "a museum".
   */
  | { kind: string; nth?: number; all?: true };

/** When something shall be. What isn't said stays as near as can be to what it was. */
export interface When {
  /** In minutes after midnight. */
  at?: number;
  /** Minutes later than planned, or earlier. */
  by?: number;
  /** "By eight at the latest", "not before ten" */
  limit?: 'latest' | 'earliest';
  part?: Part;
  /** As the sun rises or sets. */
  sun?: 'rise' | 'set';
  edge?: 'first' | 'last';
  beside?: { side: 'before' | 'after'; what: What };
}

/** What becomes of a plan; `days` from 0, null for where it stands or for the whole trip. */
export type Order = { days: number[] | null } & (
  | { do: 'put'; what: What; when?: When; instead?: What }
  | { do: 'drop'; what: What; part?: Part }
  | { do: 'swap'; what?: [What, What] }
  /** Another table, with what it is to be like or to serve, and where. */
  | { do: 'eat'; meal?: Meal; like: 'other' | 'cheap' | (string & {}); near?: Place }
  /** So many `minutes` of it are enough; what it is to come `after` stays. */
  | { do: 'free'; part?: Part; from?: number; to?: number; minutes?: number; after?: What }
  | { do: 'stay'; what: What; minutes?: number; by?: number }
  | { do: 'day'; begins?: number; ends?: number; by?: number; edge?: 'end' }
  | { do: 'ease'; like: 'calm' | 'walk' | 'cheap' | 'indoors' }
  | { do: 'trip'; by?: number; begins?: string }
  | { do: 'undo' }
  /** What nobody does to a plan here. */
  | {
      do: 'refuse';
      why: 'towns' | 'length' | 'travelers' | 'hotel' | 'breakfast' | 'flights';
      /** Days that were named beside it: a hotel is for a night. */
      beside?: number[];
    }
);

type Refusal = Extract<Order, { do: 'refuse' }>['why'];
export const isRefused = (order: Order, ...why: Refusal[]): boolean =>
  order.do === 'refuse' && why.includes(order.why);
