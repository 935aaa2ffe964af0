import { useEffect, useState } from 'react';

import { openSignIn } from '@/account/signIn/openSignIn';
import { tripApi } from '@/core/client/tripApi';
import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { EmptyState } from '@/core/ui/EmptyState';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { Screen } from '@/core/ui/Screen';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { posterDoorTexts } from './posterDoorTexts';
import type { PosterDay } from './posterPage.types';
import { PosterPageView } from './PosterPageView';

interface Props {
  tripId: number;
  firstDay: number | null;
}

interface TripFacts {
  name: string;
  days: PosterDay[];
}

/** The trip's name and days. Without them there are posters of the whole trip all the same. */
function useTripFacts(id: number, userId: number | undefined): TripFacts | null {
  const [facts, setFacts] = useState<TripFacts | null>(null);
  const { online } = useNetworkState();
  useEffect(() => {
    if (!userId) return;
    return whileCurrent((isCurrent) => {
      tripApi.getTrip({ id, type: 'user_trip', userId }).then(
        ({ name, day_itineraries }) => {
          const days = (day_itineraries ?? []).map((day, i) => ({
            id: day.id,
            day_index: day.day_index ?? day.day_number ?? i + 1,
          }));
          if (isCurrent()) setFacts({ name: name ?? '', days });
        },
        (error: unknown) => {
          console.warn('[posters] no days to choose from:', error);
          if (isCurrent()) setFacts((known) => known ?? { name: '', days: [] });
        },
      );
    });
  }, [id, userId, online]);
  return facts;
}

/** Posters that a traveller makes of a trip or of one day. */
export function PosterScreen({ tripId, firstDay }: Props) {
  const t = useTexts(posterDoorTexts, commonTexts);
  const signIn = useTexts(signInReasonTexts);
  const { user, isLoading } = useAuth();
  const trip = useTripFacts(tripId, user?.id);
  if (user && trip)
    return <PosterPageView userId={user.id} tripId={tripId} firstDay={firstDay} trip={trip} />;
  return (
    <Screen back title={t('trip_summary_generator.page_title')}>
      {user || isLoading ? (
        <LoadingOverlay message={t('common.loading')} />
      ) : (
        <EmptyState
          icon="image"
          title={signIn('signInReason.styled_map')}
          action={{
            title: t('common.sign_in'),
            onPress: () => openSignIn({ reason: 'styled_map' }),
          }}
        />
      )}
    </Screen>
  );
}
