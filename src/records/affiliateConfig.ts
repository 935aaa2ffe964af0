/** A partner that knows by reference codes who sent a traveller. */
export interface ReferralEntry {
  enabled?: boolean;
  /** No link without it. */
  camref?: string;
  creativeref?: string;
  adref?: string;
}

/** A partner that knows it by one id. */
export interface PartnerIdEntry {
  enabled?: boolean;
  affiliate_id?: string;
}

/** Which partners travellers may be sent to. */
export interface AffiliateConfig {
  /** Without it no partner counts. */
  enabled?: boolean;
  expedia?: ReferralEntry;
  hotels_com?: ReferralEntry;
  vrbo?: ReferralEntry;
  car_rental?: ReferralEntry;
  cruise?: ReferralEntry & {
    live_prices?: boolean;
    live_lines?: { line: string; name: string }[];
  };
  agoda?: PartnerIdEntry;
  viator?: PartnerIdEntry;
  getyourguide?: PartnerIdEntry;
}
