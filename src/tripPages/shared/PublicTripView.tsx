import { useTexts } from '@/core/texts/useTexts';

import { TripOverview } from '../overview/TripOverview';
import { publicTripTexts } from './publicTripTexts';

type Props = {
  shareToken: string;
  /** "trip" when the link names a trip that nobody keeps yet. */
  tripType?: string;
};

/** A trip that its owner has made public, for anyone who has its link. */
export function PublicTripView({ shareToken, tripType }: Props) {
  const t = useTexts(publicTripTexts);
  return (
    <TripOverview
      address={{
        id: null,
        type: 'public_trip',
        shareToken,
        publicSource: tripType === 'trip' ? 'trip' : 'user_trip_preference',
      }}
      title={t('featured_trip.title')}
    />
  );
}
