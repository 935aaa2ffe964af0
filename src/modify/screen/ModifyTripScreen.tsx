import { useNavigation } from 'expo-router';
import { useEffect } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { startPageTutorial, usePageTutorial } from '@/core/tutorials/pageTutorial';
import { TutorialHelpButton } from '@/core/tutorials/TutorialHelpButton';
import { EmptyState } from '@/core/ui/EmptyState';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { Screen } from '@/core/ui/Screen';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { postPlanTexts } from '@/plan/postPlan/postPlanTexts';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { basicInfoTexts } from '../basics/basicInfoTexts';
import { SignInToEdit } from '../basics/SignInToEdit';
import type { DraftedTrip } from '../draft/userTripDraftsApi';
import { typeWish } from '../notes/typedNotes';
import { ModifyColumns } from './ModifyColumns';
import { ModifyOffline } from './ModifyOffline';
import { modifyTripTexts } from './modifyTripTexts';
import { modifyTutorial } from './modifyTutorial';
import { problemText } from './problemText';
import { useModifyTrip } from './useModifyTrip';

/** The map and the page share all the room that there is. */
const WIDEST = 10_000;

type Props = {
  tripId: number;
  /** The number of the day to begin with. */
  day?: number;
  /** Opened from the check whether the trip's days fit its dates, which has noted wishes. */
  fromDateCheck?: boolean;
  /** Said before: it stands in the field, ready to be sent. */
  wish?: string;
  /** Beside a list: in place of going back to the screen before. */
  onClose?: () => void;
};

/** Changes one of the traveller's own trips, in words or by hand, and keeps or drops the result. */
export function ModifyTripScreen({ tripId, onClose, ...rest }: Props) {
  const t = useTexts(basicInfoTexts, commonTexts);
  const { user, isLoading } = useAuth();
  const back = onClose ?? true;
  if (user)
    return (
      <TripEditor
        key={`${user.id}/${tripId}`}
        trip={{ id: tripId, userId: user.id }}
        back={back}
        {...rest}
      />
    );
  return (
    <Screen back={back} title={t(isLoading ? 'common.loading' : 'common.edit')}>
      {!isLoading && <SignInToEdit title={t('user_trip_editor.sign_in_to_edit')} />}
    </Screen>
  );
}

type EditorProps = Pick<Props, 'day' | 'fromDateCheck' | 'wish'> & {
  trip: DraftedTrip;
  back: true | (() => void);
};

function TripEditor({ trip, back, day, fromDateCheck = false, wish }: EditorProps) {
  const t = useTexts(modifyTripTexts, commonTexts, postPlanTexts, tripTimingTexts);
  const page = useModifyTrip(trip, day);
  const { online } = useNetworkState();
  const navigation = useNavigation<{ setParams: (address: { wish: undefined }) => void }>();
  const { preference, loading, problem, editor } = page;
  useEffect(() => {
    if (!wish) return;
    void typeWish(trip.id, wish);
    // Opened anew at this address, the field doesn't get it again.
    navigation.setParams({ wish: undefined });
  }, [navigation, trip.id, wish]);
  usePageTutorial(modifyTutorial, !!preference);

  if (preference)
    return (
      <Screen
        back={back}
        title={t('screen.preview_name', { name: preference.name })}
        actions={<TutorialHelpButton onPress={() => void startPageTutorial(modifyTutorial)} />}
        scroll={false}
        padded={false}
        maxWidth={WIDEST}
        testID="modify-trip"
      >
        <ModifyColumns page={page} fromDateCheck={fromDateCheck} />
      </Screen>
    );
  if (loading || !problem)
    return (
      <Screen back={back} title={t('common.loading')} scroll={false}>
        <LoadingOverlay message={t('user_trip_editor.loading_trip_editor')} />
      </Screen>
    );
  const retry = () => void editor.refresh();
  if (!online)
    return (
      <Screen back={back} title={t('common.edit')}>
        <ModifyOffline tripId={trip.id} onRetry={retry} />
      </Screen>
    );
  return (
    <Screen back={back} title={t('common.error')}>
      <EmptyState
        icon="error"
        title={t('user_trip_editor.error_loading_trip')}
        text={problemText(problem, t)}
        action={{ title: t('common.retry'), icon: 'refresh', onPress: retry }}
      />
    </Screen>
  );
}
