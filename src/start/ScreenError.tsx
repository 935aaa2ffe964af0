import type { ErrorBoundaryProps } from 'expo-router';
import { NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { isCodeMissing } from '@/platform/app/allCode';
import { reloadApp } from '@/platform/app/reload';
import { hideSplash } from '@/platform/app/splash';
import { network } from '@/platform/network/network';

/** When there is a network again, or as soon as somebody looks at the screen from then on. */
function useReloadOnline(isWanted: boolean): void {
  const screen = use(NavigationContext);
  useEffect(() => {
    if (!isWanted) return;
    let isBack = false;
    const goOn = () => void (isBack && (screen?.isFocused() ?? true) && reloadApp());
    const ends = [
      network.onChange(({ online }) => {
        isBack = online;
        goOn();
      }),
      screen?.addListener('focus', goOn),
    ];
    return () => ends.forEach((end) => end?.());
  }, [isWanted, screen]);
}

/**
 * Stands in for a screen that failed. In the browser that may be one whose script could not be
 * fetched, and only a new page asks for it again. Draws with nothing that could have failed too.
 */
export function ScreenError({ error, retry }: ErrorBoundaryProps) {
  const isMissing = isCodeMissing(error);
  // The first screen of all may be the one that failed.
  useEffect(hideSplash, []);
  useReloadOnline(isMissing);
  // Without a network, a new page would be the browser's own, and the app gone.
  const tryAgain = () => (network.state().hasNetwork && reloadApp()) || retry();
  return (
    <View style={styles.fill}>
      <Text accessibilityRole="header" style={styles.text}>
        {clientTexts.t(isMissing ? 'common.network_failed' : 'common.something_went_wrong')}
      </Text>
      <Text accessibilityRole="button" style={styles.button} onPress={tryAgain}>
        {commonTexts.t('common.retry')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 8, padding: 24 },
  text: { fontSize: 18, fontWeight: '600', textAlign: 'center', color: '#808080' },
  button: { fontSize: 16, fontWeight: '600', padding: 12, color: '#3385d6' },
});
