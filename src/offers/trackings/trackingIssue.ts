import type { PriceTracking } from '@/records/priceTracking';

import type { trackedOfferTexts } from './trackedOfferTexts';

interface TrackingIssue {
  messageKey: keyof typeof trackedOfferTexts.rows;
  /** The place that nobody could find. */
  location: string;
  /** Another destination would help. */
  isFixable: boolean;
}

function issueOf({ code, location = '' }: { code: string; location?: string }): TrackingIssue {
  const isFixable = code === 'airport_not_found';
  if (isFixable && location)
    return { messageKey: 'trip_trackings.issue_airport_not_found', location, isFixable };
  const isGone = code === 'cruise_sailing_not_found' || code === 'offer_not_found';
  return {
    messageKey: isGone ? `trip_trackings.issue_${code}` : 'trip_trackings.issue_unknown',
    location,
    isFixable,
  };
}

/** Why a tracking has no price. Null while it has one, or may still get it. */
export const trackingIssue = ({
  outdated,
  current_price: price,
  poll_error: error,
}: Pick<PriceTracking, 'outdated' | 'current_price' | 'poll_error'>): TrackingIssue | null =>
  error?.code && !outdated && price === null ? issueOf(error) : null;
