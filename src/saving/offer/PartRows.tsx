import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { StatusRow } from './offlineCard.types';
import { offerTexts } from './offerTexts';
import { partIcons } from './partIcons';

const TONES = {
  ok: 'priceLowest',
  active: 'primary',
  error: 'errorText',
  muted: 'textSecondary',
} as const;

type Props = { rows: readonly StatusRow[]; expanded: boolean; onToggle: () => void };

/** How each part of a download stands, for who wants to know. */
export function PartRows({ rows, expanded, onToggle }: Props) {
  const t = useTexts(offerTexts);
  return (
    <View>
      <Pressable
        accessibilityRole="button"
        aria-expanded={expanded}
        onPress={onToggle}
        style={({ pressed }) => [styles.toggle, pressed && styles.pressed]}
      >
        <Text size="small" weight="medium" color="link">
          {t(expanded ? 'offlineDownload.hide_parts' : 'offlineDownload.show_parts')}
        </Text>
        <Icon name={expanded ? 'chevron-up' : 'chevron-down'} size={18} color="link" />
      </Pressable>
      {expanded &&
        rows.map(({ id, title, right, rightTone }) => (
          <View key={id} accessible accessibilityLabel={`${title}. ${right}`} style={styles.row}>
            <Icon name={partIcons[id]} size={20} color="textSecondary" />
            <Text size="small" style={styles.title}>
              {title}
            </Text>
            <Text size="small" weight="medium" color={TONES[rightTone]} style={styles.status}>
              {right}
            </Text>
          </View>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  toggle: { flexDirection: 'row', alignItems: 'center', gap: space.xs, minHeight: touch },
  pressed: { opacity: 0.7 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  title: { flex: 1 },
  status: { fontVariant: ['tabular-nums'] },
});
