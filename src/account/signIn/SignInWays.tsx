/*
 * Offers the ways to sign in and ties them to their actions. Most go through `start`, and the one
 * `busy` value they share holds back the others while one runs. WeChat without its app takes
 * another path: a code in a dialog, with a store of its own. Both paths are given the same
 * `onSuccess`.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useStore } from '@/core/tools/useStore';
import { space } from '@/core/ui/scale';
import { build } from '@/platform/app/build';
import { providerApps } from '@/platform/signIn/signIn';

import { GuestSection } from './GuestSection';
import { platformProvider } from './platformProvider';
import { useGooglePlayServices } from '@/core/location/useGooglePlayServices';
import { ProviderButton } from './ProviderButton';
import { QrDialog } from './QrDialog';
import { createQrSignIn } from './qrSignIn';
import { useSignInWays } from './useSignInWays';
import { useWeChatApp } from './useWeChatApp';

type Props = { allowGuest: boolean; onSuccess?: () => void };

/** The buttons: the phone's own provider, WeChat, and going on as a guest. */
export function SignInWays({ allowGuest, onSuccess }: Props) {
  const { busy, guestFailure, start } = useSignInWays(onSuccess);
  const { hasPlayServices } = useGooglePlayServices();
  const hasWeChatApp = useWeChatApp();
  // Fixed at the first draw: a guest who has just come in still sees the button that was pressed.
  const [isGuest] = useState(useAuth().isGuest);
  // The function is passed, not called, so React makes one object at the first draw and keeps it;
  // a new one at each draw would lose the code on show.
  const [qr] = useState(createQrSignIn);
  const code = useStore(qr.store);
  // Does nothing at the start and returns the cleanup, so an open code is closed when the buttons
  // leave the screen.
  useEffect(() => () => qr.close(), [qr]);

  // The named values stand after the spread and win over fields of the same name in it. Without a
  // result the first button is left out, and WeChat still stands.
  const provider = platformProvider({
    ...providerApps.maker(),
    hasPlayServices,
    huaweiClientId: build.value('huaweiOauthClientId'),
  });
  // Serves the first code and the renewed ones alike, so a renewed code still leads to
  // `onSuccess`.
  const showCode = () => qr.begin(onSuccess);
  return (
    <View style={styles.ways}>
      {provider && (
        <ProviderButton
          provider={provider}
          busy={busy === provider}
          disabled={busy !== null}
          onPress={() => start(provider)}
        />
      )}
      <ProviderButton
        provider="wechat"
        busy={busy === 'wechat'}
        disabled={busy !== null}
        onPress={hasWeChatApp ? () => start('wechat') : showCode}
      />
      {allowGuest && !isGuest && (
        <GuestSection
          busy={busy === 'guest'}
          disabled={busy !== null && busy !== 'guest'}
          failure={guestFailure}
          onPress={() => start('guest')}
        />
      )}
      <QrDialog {...code} onRenew={showCode} onClose={qr.close} />
    </View>
  );
}

const styles = StyleSheet.create({
  ways: { width: '100%', maxWidth: 320, alignSelf: 'center', gap: space.m },
});
