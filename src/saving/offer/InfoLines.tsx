/*
 * Shows short statements under each other, with a tick for the tone 'ok' and an info sign for
 * others; the text is also the React key, so no two lines may share it.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { InfoLine } from './offlineCard.types';

/** What works already, each with a tick, and what there is to know beside it. */
export const InfoLines = ({ lines }: { lines: readonly InfoLine[] }) =>
  lines.map(({ text, tone }) => (
    <View key={text} style={styles.line}>
      <Icon
        name={tone === 'ok' ? 'check' : 'info'}
        size={18}
        color={tone === 'ok' ? 'priceLowest' : 'textSecondary'}
      />
      <Text size="small" color={tone === 'ok' ? 'text' : 'textSecondary'} style={styles.words}>
        {text}
      </Text>
    </View>
  ));

/**
 * Taking the remaining width makes long words wrap beside the icon.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.s },
  words: { flex: 1 },
});
