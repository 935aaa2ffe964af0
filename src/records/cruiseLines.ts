export interface CruiseLine {
  name: string;
  /** Of its own site. Cruises are booked there, or on a subdomain. */
  host: string;
}

/** The lines whose prices are gathered. */
export const CRUISE_LINES = {
  royal_caribbean: { name: 'Royal Caribbean', host: 'royalcaribbean.com' },
  celebrity: { name: 'Celebrity', host: 'celebritycruises.com' },
  carnival: { name: 'Carnival', host: 'carnival.com' },
  ncl: { name: 'Norwegian', host: 'ncl.com' },
  holland_america: { name: 'Holland America', host: 'hollandamerica.com' },
  princess: { name: 'Princess', host: 'princess.com' },
} satisfies Record<string, CruiseLine>;

export type CruiseLineKey = keyof typeof CRUISE_LINES;
