import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { basicInfoTexts } from './basicInfoTexts';
import type { TripFormState } from './useTripForm';

const looks = {
  saving: { text: 'auto_saving', color: 'textSecondary', testID: undefined },
  saved: { text: 'auto_saved', color: 'priceLowest', testID: 'basic-info-saved' },
  error: { text: 'save_error', color: 'errorText', testID: 'basic-info-save-error' },
  idle: { text: 'auto_save_hint', color: 'textSecondary', testID: 'basic-info-autosave-hint' },
} as const;

type Props = {
  status: TripFormState['status'];
  /** While nothing is being saved, says that everything will be. */
  hint: boolean;
};

/** How far a form is that saves itself. */
export function SaveStatus({ status, hint }: Props) {
  const t = useTexts(basicInfoTexts);
  const { colors } = useColors();
  const { text, color, testID } = looks[status];
  return (
    <View aria-live="polite" style={styles.line}>
      {status === 'saving' && <ActivityIndicator size="small" color={colors.primary} />}
      {status === 'saved' && <Icon name="check" size={18} color={color} />}
      {status === 'error' && <Icon name="close" size={18} color={color} />}
      {(status !== 'idle' || hint) && (
        <Text size="small" color={color} testID={testID}>
          {t(`user_trip_editor.${text}`)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Its room stays, so that nothing jumps.
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 24 },
});
