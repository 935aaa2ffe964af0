import type { ErrorBoundaryProps } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { reloadApp } from '@/platform/app/reload';
import { hideSplash } from '@/platform/app/splash';

/**
 * Stands in for a screen that failed. In the browser that may be one whose script could not be
 * fetched, and only a new page asks for it again. Draws with nothing that could have failed too.
 */
export function ScreenError({ retry }: ErrorBoundaryProps) {
  // The first screen of all may be the one that failed.
  useEffect(hideSplash, []);
  return (
    <View style={styles.fill}>
      <Text accessibilityRole="header" style={styles.text}>
        {clientTexts.t('common.something_went_wrong')}
      </Text>
      <Text accessibilityRole="button" style={styles.button} onPress={() => reloadApp() ?? retry()}>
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
