/*
 * Turns the status of a self-saving form into one line of icon, colour and words, looked up in a
 * table. The line is a polite live region, so a screen reader can tell of a change without
 * breaking in.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';

import { basicInfoTexts } from './basicInfoTexts';
import type { TripFormState } from './useTripForm';

/**
 * The text may come from either of two tables, and `SaveStatus` has to load both for the lookup to
 * work.
 */
interface Look {
  text: keyof typeof basicInfoTexts.rows | keyof typeof ownPlaceTexts.rows;
  color: 'textSecondary' | 'priceLowest' | 'errorText';
  icon?: 'check' | 'cloud-off' | 'close';
  testID?: string;
}

/**
 * The `Record` type demands a look for each status, so a new status in `useTripForm` won't compile
 * until it has one here. "saving" has no icon because a spinner takes that place.
 */
const looks: Record<TripFormState['status'], Look> = {
  saving: { text: 'user_trip_editor.auto_saving', color: 'textSecondary' },
  saved: {
    text: 'user_trip_editor.auto_saved',
    color: 'priceLowest',
    icon: 'check',
    testID: 'basic-info-saved',
  },
  waiting: { text: 'own_place.saved_offline', color: 'textSecondary', icon: 'cloud-off' },
  error: {
    text: 'user_trip_editor.save_error',
    color: 'errorText',
    icon: 'close',
    testID: 'basic-info-save-error',
  },
  idle: {
    text: 'user_trip_editor.auto_save_hint',
    color: 'textSecondary',
    testID: 'basic-info-autosave-hint',
  },
};

type Props = {
  status: TripFormState['status'];
  /** While nothing is being saved, says that everything will be. */
  hint: boolean;
};

/** How far a form is that saves itself. */
export function SaveStatus({ status, hint }: Props) {
  const t = useTexts(basicInfoTexts, ownPlaceTexts);
  const { colors } = useColors();
  // For "idle" the words appear only with `hint`, and as that look has no icon either, the line is
  // otherwise empty.
  const { text, color, icon, testID } = looks[status];
  return (
    <View aria-live="polite" style={styles.line}>
      {status === 'saving' && <ActivityIndicator size="small" color={colors.primary} />}
      {icon && <Icon name={icon} size={18} color={color} />}
      {(status !== 'idle' || hint) && (
        <Text size="small" color={color} testID={testID} style={styles.words}>
          {t(text)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // Its room stays, so that nothing jumps.
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 24 },
  words: { flexShrink: 1 },
});
