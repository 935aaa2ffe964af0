import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { dayTexts } from '../dayTexts';

interface Props {
  badge: ReactNode;
  name: string | null | undefined;
  lines: (string | false | null)[];
  /** Buttons. */
  children?: ReactNode;
}

/** The place where a day ends in a bed. */
export function NightCard({ badge, name, lines, children }: Props) {
  const t = useTexts(dayTexts);
  return (
    <View style={styles.block}>
      <Text heading size="title" weight="bold">
        {t('trip.overnight_stay')}
      </Text>
      <Card>
        <View style={styles.row}>
          {badge}
          <View style={styles.words}>
            <Text weight="medium">{name}</Text>
            {lines.map(
              (line) =>
                !!line && (
                  <Text key={line} size="small" color="textSecondary">
                    {line}
                  </Text>
                ),
            )}
          </View>
        </View>
        {children}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
