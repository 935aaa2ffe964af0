/*
 * Draws a coloured note for the timing alerts of a stop or a day, with a button if there is a fix.
 * `alertTone` sums the alerts up in one tone, from which border, background, ink and icon follow
 * together. The words arrive ready in `line`.
 */
import { StyleSheet, View } from 'react-native';

import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { TimingAlert } from '@/records/timingAlert';

import { alertTone } from './timingAlerts';

export interface AlertFix {
  title: string;
  onPress: () => void;
  /**
   * The button stays in sight but takes no press.
   */
  disabled: boolean;
  /** What has come of it. */
  note?: string;
}

/**
 * `alerts` set only the tone and are not compared with `line`, so the caller has to build both
 * from the same list.
 */
type Props = { alerts: TimingAlert[]; line: string; fix?: AlertFix | null };

/** What doesn't fit at a stop or on a day, and what can be done about it with one press. */
export function AlertNote({ alerts, line, fix }: Props) {
  const { colors } = useColors();
  const tone = alertTone(alerts);
  // Without a tone the whole note is left out, its fix included.
  if (!tone) return null;
  // Any tone other than danger is drawn as a warning.
  const isGrave = tone === 'danger';
  const ink = isGrave ? 'errorText' : 'warningText';
  return (
    <View
      style={[
        styles.note,
        {
          borderColor: colors[ink],
          backgroundColor: colors[isGrave ? 'errorBackground' : 'warningBackground'],
        },
      ]}
    >
      <View style={styles.line}>
        <Icon name={isGrave ? 'close' : 'clock'} size={16} color={ink} />
        <Text size="small" weight="medium" color={ink} numberOfLines={2} style={styles.words}>
          {line}
        </Text>
      </View>
      {fix && (
        <View style={styles.line}>
          <Button
            small
            kind="secondary"
            title={fix.title}
            disabled={fix.disabled}
            onPress={fix.onPress}
          />
        </View>
      )}
      {!!fix?.note && (
        <Text size="caption" color={ink}>
          {fix.note}
        </Text>
      )}
    </View>
  );
}

/**
 * `flex-start` keeps the parts of the note at their own width, and `words` may shrink so that a
 * long line wraps beside the icon.
 */
const styles = StyleSheet.create({
  note: {
    gap: space.s,
    padding: space.s,
    borderWidth: 1,
    borderRadius: radius.s,
    alignItems: 'flex-start',
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  words: { flexShrink: 1 },
});
