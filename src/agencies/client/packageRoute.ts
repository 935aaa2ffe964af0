import type { Href } from 'expo-router';

import type { AgencyPackage } from '@/records/agencyPackage';

/** A tour in its agency's profile. */
export const packageRoute = ({ id, agency }: AgencyPackage): Href => ({
  pathname: '/agencies/[slug]',
  params: { slug: agency.slug, package: id },
});
