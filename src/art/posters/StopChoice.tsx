import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { posterTexts } from './posterTexts';

interface Stop {
  name: string;
  kept: boolean;
}

interface Props {
  stops: readonly Stop[];
  onChange: (stops: Stop[]) => void;
}

/** Which stops of a day its poster names. Two of one name are chosen one by one. */
export function StopChoice({ stops, onChange }: Props) {
  const t = useTexts(posterTexts);
  const turn = (at: number) =>
    onChange(stops.map((stop, i) => (i === at ? { ...stop, kept: !stop.kept } : stop)));
  return (
    <View style={styles.area}>
      <View style={styles.chips}>
        {stops.map(({ name, kept }, i) => (
          <Chip
            key={i}
            title={name}
            label={t(`trip_summary_generator.editor.${kept ? 'remove_stop' : 'restore_stop'}`, {
              name,
            })}
            icon={kept ? 'close' : 'undo'}
            selected={kept}
            style={!kept && styles.removed}
            onPress={() => turn(i)}
            testID={`inline-area-editor-chip-${kept ? 'remove' : 'restore'}-${i}`}
          />
        ))}
      </View>
      <Text size="small" color="textSecondary">
        {t('trip_summary_generator.editor.stops_helper')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.m },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  removed: { opacity: 0.6, borderStyle: 'dashed' },
});
