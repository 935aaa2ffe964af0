/*
 * Chooses between the loading screen, the form, a failure with a retry, and a request to sign in.
 * The session is settled first, since the trip is asked for with the user's id. What the form
 * saves goes back through `update` of the same hook that loaded the trip.
 */
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { Screen } from '@/core/ui/Screen';

import { BasicInfoForm } from './BasicInfoForm';
import { basicInfoTexts } from './basicInfoTexts';
import { SignInToEdit } from './SignInToEdit';
import { useTripToEdit } from './useTripToEdit';

/** The facts of a trip on a screen of their own. Another trip needs another `key`. */
export function BasicInfoScreen({ tripId }: { tripId: number }) {
  const t = useTexts(basicInfoTexts, commonTexts);
  const { user, isLoading: isStarting } = useAuth();
  const { trip, failure, isLoading, update, retry } = useTripToEdit(tripId, user?.id);
  // The trip's loading counts only when there is a user. Someone signed out gets past this as soon
  // as the session is known, and is asked to sign in.
  if (isStarting || (user && isLoading))
    return (
      <Screen back title={t('common.loading')} scroll={false}>
        <LoadingOverlay message={t('common.loading')} />
      </Screen>
    );
  if (user && trip)
    return (
      <Screen back title={t('screen.basic_info_name', { name: trip.name })}>
        <BasicInfoForm preference={trip} onPreferenceUpdate={update} />
      </Screen>
    );
  // Left over are a missing user and a missing trip. A trip can be missing without a `failure`,
  // and then the title and the retry stand without a reason.
  return (
    <Screen back title={t('common.error')}>
      {user ? (
        <EmptyState
          icon="error"
          title={t('common.failed_to_load')}
          text={failure ? getNetworkErrorMessage(failure, '') : undefined}
          action={{ title: t('common.retry'), icon: 'refresh', onPress: retry }}
        />
      ) : (
        <SignInToEdit title={t('user_trip_editor.sign_in_to_edit')} />
      )}
    </Screen>
  );
}
