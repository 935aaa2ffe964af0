import type { Href } from 'expo-router';

import type { AgencyPackage } from '@/records/agencyPackage';

import { travelersIn } from './askRoute';

/** A tour in its agency's profile, and for how many it is looked at. */
export const packageRoute = (
  { id, agency, party }: AgencyPackage,
  travelers = party?.travelers,
): Href => ({
  pathname: '/agencies/[slug]',
  params: { slug: agency.slug, package: id, ...travelersIn(travelers) },
});
