import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { AtFoot } from '@/maps/view/layerParts';
import { Picture } from '@/platform/pictures';

import type { StopPhoto } from '@/trips/facts/dayPhotos';

export interface Peek {
  key: number;
  /** What it is: "Day 2", "Restaurant". */
  lead: string;
  name: string;
  photo?: StopPhoto | null;
  onOpen: () => void;
}

const ROW = 48;
/** Two rows, and a third that shows that there is more. */
const MOST = 2.4 * ROW;

type Props = {
  peeks: Peek[];
  icon: IconName;
};

/** At the foot of a map: what a marker stands for, and the way there. */
export function MapPeek({ peeks, icon }: Props) {
  const t = useTexts(commonTexts);
  const { colors } = useColors();
  if (!peeks.length) return null;
  return (
    <AtFoot>
      <View style={[styles.card, { backgroundColor: colors.cardBackground }]}>
        <ScrollView style={styles.rows} showsVerticalScrollIndicator={false}>
          {peeks.map(({ key, lead, name, photo, onOpen }) => (
            <Pressable
              key={key}
              accessibilityRole="button"
              accessibilityLabel={t('common.labelled', { label: lead, text: name })}
              onPress={onOpen}
              style={({ pressed }) => [
                styles.row,
                pressed && { backgroundColor: colors.backgroundTertiary },
              ]}
            >
              {photo && <Picture uri={photo.uri} alt="" style={styles.picture} />}
              <View style={styles.words}>
                <Text size="caption" weight="bold" color="primary" numberOfLines={1}>
                  {lead}
                </Text>
                <Text size="small" weight="bold" numberOfLines={2}>
                  {name}
                </Text>
              </View>
              <Icon name={icon} size={18} color="textSecondary" />
            </Pressable>
          ))}
        </ScrollView>
      </View>
    </AtFoot>
  );
}

const styles = StyleSheet.create({
  card: {
    // The map's own buttons stand beside it.
    marginEnd: 72 - space.m,
    maxWidth: 360,
    padding: 6,
    borderRadius: radius.m,
    boxShadow: '0px 2px 12px rgba(0, 0, 0, 0.18)',
  },
  rows: { maxHeight: MOST },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: ROW,
    paddingEnd: space.xs,
    borderRadius: radius.s,
  },
  picture: {
    width: ROW - 4,
    height: ROW - 4,
    margin: 2,
    borderRadius: radius.s,
    overflow: 'hidden',
  },
  words: { flex: 1, paddingStart: space.xs },
});
