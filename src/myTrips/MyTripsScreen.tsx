/*
 * Decides who sees the trips page and in which layout. Without a user it shows nothing while the
 * session loads, then the sign-in; with one, guests included, it shows the list alone or beside a
 * trip. Both layouts are keyed by user, so a change of account starts with fresh state.
 */
import { useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { ProfileButton } from '@/account/header/ProfileButton';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { appTutorial } from '@/core/tutorials/appTutorial';
import { startPageTutorial } from '@/core/tutorials/pageTutorial';
import { TutorialHelpButton } from '@/core/tutorials/TutorialHelpButton';
import { Screen } from '@/core/ui/Screen';
import { useSplitView } from '@/core/ui/useLayout';

import { frameTexts } from '@/tripPages/frame/frameTexts';
import { MyTrips } from './MyTrips';
import { MyTripsSplitView } from './MyTripsSplitView';
import { SignInForTrips } from './SignInForTrips';
import { myTripsTutorial } from './tutorial/myTripsTutorial';

/** An empty list has nothing to explain, but the app has. */
const explain = async () => {
  // The await is needed: a bare promise is always truthy, and the app's tutorial would never be
  // replayed.
  if (!(await startPageTutorial(myTripsTutorial))) await appTutorial.replay();
};

/** A guest has trips as well; only who is nobody yet is asked to sign in. */
export function MyTripsScreen() {
  const t = useTexts(frameTexts);
  const { user, isLoading, isGuest } = useAuth();
  const { isSplitView } = useSplitView();
  const { width } = useWindowDimensions();
  // Kept here because the sign-in page is gone by the time the list needs it.
  const [justSignedIn, setJustSignedIn] = useState(false);
  if (!user) return isLoading ? null : <SignInForTrips onSuccess={() => setJustSignedIn(true)} />;
  // Becoming a guest can also end the sign-in page, but doesn't count as having signed in.
  const list = { userId: user.id, justSignedIn: justSignedIn && !isGuest };
  return (
    <Screen
      title={t('my_trips.title')}
      actions={
        <>
          <TutorialHelpButton onPress={explain} />
          <ProfileButton />
        </>
      }
      scroll={false}
      padded={false}
      maxWidth={width}
    >
      {isSplitView ? (
        <MyTripsSplitView key={user.id} {...list} />
      ) : (
        <MyTrips key={user.id} {...list} width={width} />
      )}
    </Screen>
  );
}
