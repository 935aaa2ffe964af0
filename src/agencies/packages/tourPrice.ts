import type { AgencyPackage } from '@/records/agencyPackage';

import { formatAgencyPrice } from '../client/agencyWords';
import { packageTexts } from '../client/packageTexts';
import { tourTexts } from './tourTexts';

interface TourPrice {
  price?: string;
  /** For a family: what its price is made of, perhaps nothing. */
  note?: string;
  /** In place of the price of a tour that is planned for the traveller. */
  chip?: string;
  /** Why the travellers can't come along. They see no price. */
  refusal?: string;
}

/** What a tour costs those who have searched for it. */
export function tourPrice({ kind, party, price_cents }: AgencyPackage): TourPrice {
  const refusal = (!party?.ok && party?.reason_text) || undefined;
  const isFamily = !!party?.ok && party.children_ages.length > 0;
  const total = isFamily ? party.total_cents : null;
  const price = formatAgencyPrice(total ?? price_cents);
  if (kind === 'custom') {
    const chip =
      typeof total === 'number'
        ? tourTexts.t('package_search.custom_chip_party', { price, count: party!.travelers })
        : tourTexts.t('package_search.custom_chip', { price });
    return { chip, refusal };
  }
  if (refusal) return { refusal };
  if (typeof total === 'number')
    return {
      price: tourTexts.t('package_search.family_total', { price }),
      note: party!.summary ?? '',
    };
  return { price: packageTexts.t('package_search.per_person', { price }) };
}
