import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { forgetPress } from '@/core/client/press';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { useRouteParams } from '@/core/ui/routeParams';
import { space } from '@/core/ui/scale';
import { BackButton } from '@/core/ui/Screen';
import { useColors } from '@/core/ui/useColors';

import { SignInPanel } from '@/account/signIn/SignInPanel';
import { router } from '@/core/ui/router';
import { ProfileView } from './ProfileView';

/** The account, or the way to get one. `home` is where a sign-out leads. */
export function ProfileScreen({ home }: { home: string }) {
  const t = useTexts(commonTexts);
  const { colors } = useColors();
  const { top } = useSafeAreaInsets();
  const { user, isLoading, isGuest } = useAuth();
  const { signInReason } = useRouteParams<'signInReason'>();
  const [wantsAccount, setWantsAccount] = useState(false);

  function leaveSignIn(): void {
    forgetPress();
    setWantsAccount(false);
    if (signInReason) router.setParams({ signInReason: undefined });
  }

  if (isLoading)
    return (
      <View style={[styles.fill, { backgroundColor: colors.background }]}>
        <LoadingOverlay message={t('common.loading')} />
      </View>
    );
  if (user && !(isGuest && (wantsAccount || signInReason)))
    return <ProfileView user={user} home={home} signIn={() => setWantsAccount(true)} />;
  return (
    <View style={styles.fill}>
      <SignInPanel
        variant="centered"
        reason={signInReason}
        allowGuest={!isGuest}
        onSuccess={leaveSignIn}
      />
      {isGuest && (
        <View style={[styles.back, { top: top + space.s }]}>
          <BackButton onPress={leaveSignIn} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  back: { position: 'absolute', start: space.s },
});
