export interface CruiseLine {
  name: string;
  /** Of its own site. Cruises are booked there, or on a subdomain. */
  host: string;
}

/** The lines whose prices are gathered. */
export const CRUISE_LINES = {
  royal_caribbean: { name: 'Royal Caribbean', host: 'royalcaribbean.example' },
  celebrity: { name: 'Celebrity', host: 'celebrity.example' },
  carnival: { name: 'Carnival', host: 'carnival.example' },
  ncl: { name: 'Norwegian', host: 'norwegian.example' },
  holland_america: { name: 'Holland America', host: 'hollandamerica.example' },
  princess: { name: 'Princess', host: 'princess.example' },
} satisfies Record<string, CruiseLine>;

export type CruiseLineKey = keyof typeof CRUISE_LINES;
