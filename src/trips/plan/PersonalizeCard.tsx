/*
 * Draws a pressable card with the tags chosen for a trip request and passes a press on to its
 * parent. It keeps no state: the tags come in as props, and their number decides what is shown.
 * With none there is a fixed subtitle and no count; with three, say, there is a summary of them
 * and a badge that reads 3.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { summarizeTags } from './focusTags/focusTags';
import { planTexts } from './planTexts';

type Props = { tags: readonly string[]; onPress: () => void; disabled: boolean };

/** What the trip is to be about, in short, and the way to choose it. */
export function PersonalizeCard({ tags, onPress, disabled }: Props) {
  const t = useTexts(planTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const title = t('trip.personalize_title');
  // Leaving out `onPress` is what stops a press while disabled; the style only fades the card.
  // When enabled, that style is `false`, which React Native skips.
  return (
    <Card
      onPress={disabled ? undefined : onPress}
      label={title}
      style={disabled && styles.disabled}
    >
      <View style={styles.row}>
        <View style={[styles.badge, { backgroundColor: colors.primaryLight }]}>
          <Icon name="sparkles" size={22} color="primary" />
        </View>
        <View style={styles.words}>
          <Text weight="bold">{title}</Text>
          <Text size="small" color="textSecondary" numberOfLines={2}>
            {tags.length ? summarizeTags(tags, locale) : t('trip.personalize_subtitle')}
          </Text>
        </View>
        {tags.length > 0 && (
          <View style={[styles.count, { backgroundColor: colors.primary }]}>
            <Text size="caption" weight="bold" color="buttonText">
              {tags.length}
            </Text>
          </View>
        )}
        <Icon name="chevron-forward" size={20} color="textLight" />
      </View>
    </Card>
  );
}

/**
 * `words` takes the free width, which keeps count and arrow at the end of the row. `minWidth`
 * stops a single digit from making a sliver.
 */
const styles = StyleSheet.create({
  disabled: { opacity: 0.45 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  badge: {
    width: touch,
    height: touch,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  count: {
    minWidth: 22,
    paddingHorizontal: 6,
    paddingVertical: 3,
    borderRadius: radius.round,
    alignItems: 'center',
  },
});
