import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

/** The day's texts are being written anew: what they say now is no longer true. */
export function UpdatingOverlay() {
  const t = useTexts(commonTexts);
  const { colors } = useColors();
  return (
    <View
      aria-live="polite"
      style={[styles.overlay, { backgroundColor: `${colors.background}e6` }]}
    >
      <ActivityIndicator size="large" color={colors.primary} />
      <Text weight="medium" color="primary" align="center">
        {t('user_trip_editor.day_updating')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  overlay: {
    ...StyleSheet.absoluteFill,
    zIndex: 10,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
  },
});
