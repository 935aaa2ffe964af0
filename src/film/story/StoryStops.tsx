import { ScrollView, StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { FilmPlayer } from '../engine/film.types';
import type { StoryStop } from '../engine/filmStory';
import { stopWords } from './stopWords';
import { WayThere } from './WayThere';

/** The stops of the day that plays: where one was, where one is, and what comes. */
export function StoryStops({ player, stops }: { player: FilmPlayer; stops: StoryStop[] }) {
  useLocale();
  const state = useStore(player);
  return (
    <ScrollView showsVerticalScrollIndicator={false}>
      {stops.map((stop) => {
        const isCurrent = stop.status === 'current';
        return (
          <View key={stop.index} style={styles.row}>
            <Mark {...stop} />
            <Text
              size="small"
              weight={isCurrent ? 'bold' : 'regular'}
              color={stop.status === 'next' ? 'textSecondary' : 'text'}
              numberOfLines={1}
              style={styles.name}
            >
              {stopWords(stop)}
            </Text>
            {isCurrent && <WayThere state={state} />}
          </View>
        );
      })}
    </ScrollView>
  );
}

function Mark({ status, atSea }: StoryStop) {
  const { colors } = useColors();
  return (
    <View aria-hidden style={styles.mark}>
      {atSea ? (
        <Icon name="water" size={18} color="primary" />
      ) : status === 'done' ? (
        <Icon name="check-circle" size={18} color="success" />
      ) : (
        <View
          style={[
            styles.dot,
            status === 'current'
              ? { backgroundColor: colors.primary, borderColor: colors.primary }
              : { borderColor: colors.textSecondary },
          ]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 32 },
  mark: { width: 18, alignItems: 'center' },
  dot: { width: 12, height: 12, borderRadius: 6, borderWidth: 2 },
  name: { flex: 1, minWidth: 0 },
});
