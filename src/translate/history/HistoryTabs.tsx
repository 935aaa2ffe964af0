import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { HistoryTab } from './clearHistory';
import { historyTexts } from './historyTexts';

export const TAB_ICONS = { picture: 'image', live: 'message' } as const;

type Props = { tab: HistoryTab; onChoose: (tab: HistoryTab) => void };

export function HistoryTabs({ tab, onChoose }: Props) {
  const t = useTexts(historyTexts);
  const { colors } = useColors();
  return (
    <View accessibilityRole="tablist" style={[styles.tabs, { borderColor: colors.separator }]}>
      {(['picture', 'live'] as const).map((one) => {
        const isChosen = one === tab;
        const color = isChosen ? 'primary' : 'textSecondary';
        const label = t(`translation_history.${one}_tab`);
        return (
          <Pressable
            key={one}
            accessibilityRole="tab"
            accessibilityLabel={label}
            aria-selected={isChosen}
            onPress={() => onChoose(one)}
            style={[styles.tab, isChosen && { borderColor: colors.primary }]}
          >
            <Icon name={TAB_ICONS[one]} size={20} color={color} />
            <Text
              weight="medium"
              color={color}
              numberOfLines={1}
              maxFontSizeMultiplier={1}
              style={styles.label}
            >
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  tab: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    minHeight: touch + space.xs,
    borderBottomWidth: 2,
    borderColor: 'transparent',
  },
  label: { flexShrink: 1 },
});
