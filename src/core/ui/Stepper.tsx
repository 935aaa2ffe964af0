/*
 * Lays out a label beside a number with a minus and a plus button. It holds no state: a press only
 * reports the wished value, and the number changes when the caller passes it back as `value`.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '../texts/useTexts';

import { Beside } from './Beside';
import { IconButton } from './IconButton';
import { stepperTexts } from './stepperTexts';
import { Text } from './Text';

type Props = {
  label: string;
  /** A second line. */
  text?: string;
  value: number;
  /**
   * Both bounds can be reached: with `least` 0, the minus button still works at 1 and is disabled
   * at 0. Left out, `most` is Infinity and the plus button stays enabled.
   */
  least?: number;
  most?: number;
  onChange: (value: number) => void;
};

/** A small number that is counted up and down. */
export function Stepper({ label, text, value, least = 0, most = Infinity, onChange }: Props) {
  const t = useTexts(stepperTexts);
  return (
    <Beside
      words={
        <>
          <Text weight="medium">{label}</Text>
          {!!text && (
            <Text size="small" color="textSecondary">
              {text}
            </Text>
          )}
        </>
      }
    >
      <View style={styles.count}>
        <IconButton
          kind="tinted"
          icon="remove"
          color="primary"
          label={t('ui.fewer', { label })}
          disabled={value <= least}
          onPress={() => onChange(value - 1)}
        />
        <Text size="title" weight="bold" align="center" aria-live="polite" style={styles.value}>
          {value}
        </Text>
        <IconButton
          kind="tinted"
          icon="add"
          color="primary"
          label={t('ui.more', { label })}
          disabled={value >= most}
          onPress={() => onChange(value + 1)}
        />
      </View>
    </Beside>
  );
}

/**
 * The fixed width keeps the buttons in place when 9 becomes 10.
 */
const styles = StyleSheet.create({
  count: { flexDirection: 'row', alignItems: 'center' },
  value: { width: 52 },
});
