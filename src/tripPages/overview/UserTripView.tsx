import { useTexts } from '@/core/texts/useTexts';
import { useAuth } from '@/core/session/useAuth';

import { overviewTexts } from './overviewTexts';
import { TripOverview, type TripOverviewProps } from './TripOverview';
import { TripSkeleton } from './TripSkeleton';

type Props = Omit<TripOverviewProps, 'address' | 'title'> & {
  /** The id of the copy that the traveller keeps. */
  preferenceId: number | string;
};

/** One of the signed-in traveller's own trips, on a screen or in a column beside their list. */
export function UserTripView({ preferenceId, ...props }: Props) {
  const t = useTexts(overviewTexts);
  const { user, isLoading } = useAuth();
  if (isLoading) return <TripSkeleton isUnderBar={!props.embedded} isWide={false} />;
  return (
    <TripOverview
      key={`${preferenceId}-${user?.id}`}
      title={t('screen.my_trip')}
      address={{ id: Number(preferenceId), type: 'user_trip', userId: user?.id }}
      {...props}
    />
  );
}
