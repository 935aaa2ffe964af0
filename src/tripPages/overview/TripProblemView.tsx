import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import type { TripKind } from '@/records/trip';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { router } from '@/core/ui/router';

import { frameTexts } from '../frame/frameTexts';
import { overviewTexts } from './overviewTexts';
import { SignedOutView } from '../frame/SignedOutView';
import type { TripProblem } from '@/trips/open/tripLoader';

type Props = { problem: TripProblem; type: TripKind; onRetry: () => void };

/** Why there is no trip on the screen, and the way on. */
export function TripProblemView({ problem, type, onRetry }: Props) {
  const t = useTexts(overviewTexts, frameTexts, commonTexts);
  const goHome = {
    title: t('common.back'),
    onPress: () => router.backOr('/'),
  };
  const retry = { title: t('common.retry'), icon: 'refresh', onPress: onRetry } as const;
  switch (problem.reason) {
    case 'signedOut':
      return <SignedOutView elsewhere={goHome} />;
    case 'nowhere':
      return (
        <EmptyState
          icon="error"
          title={t('trip.oops')}
          text={t('common.failed_to_load_trip')}
          action={goHome}
        />
      );
    case 'notSaved':
    case 'noNetwork':
      return (
        <EmptyState
          icon="offline"
          title={t('common.offline')}
          text={t(
            problem.reason === 'notSaved'
              ? 'trip.not_available_offline'
              : 'trip.no_internet_not_saved',
          )}
          action={retry}
          secondAction={goHome}
        />
      );
    case 'refused': {
      if (problem.status === 404)
        return (
          <EmptyState
            icon="map"
            title={t('trip.trip_not_found')}
            text={t(type === 'public_trip' ? 'trip.public_trip_gone' : 'trip.couldnt_find_trip')}
            action={goHome}
          />
        );
      return (
        <EmptyState
          icon="error"
          title={t('trip.oops')}
          text={getNetworkErrorMessage(problem.error, t('common.failed_to_load_trip'))}
          action={retry}
          secondAction={goHome}
        />
      );
    }
  }
}
