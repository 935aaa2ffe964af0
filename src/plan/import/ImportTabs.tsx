import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { fileTexts } from './files/fileTexts';
import { importTexts } from './importTexts';
import type { ImportTab } from './useImportForm';

const TABS: readonly { tab: ImportTab; icon: IconName }[] = [
  { tab: 'file', icon: 'upload' },
  { tab: 'url', icon: 'link' },
  { tab: 'text', icon: 'document' },
];

type Props = { shown: ImportTab; disabled: boolean; onOpen: (tab: ImportTab) => void };

/** Where the traveller has the trip now. All three stay in sight, however long their names are. */
export function ImportTabs({ shown, disabled, onOpen }: Props) {
  const t = useTexts(importTexts, fileTexts);
  const { colors } = useColors();
  return (
    <View
      accessibilityRole="tablist"
      style={[styles.tabs, { backgroundColor: colors.backgroundTertiary }]}
    >
      {TABS.map(({ tab, icon }) => {
        const isShown = tab === shown;
        const ink = isShown ? 'primary' : 'textSecondary';
        return (
          <Pressable
            key={tab}
            accessibilityRole="tab"
            accessibilityLabel={t(`trip.import_tab_${tab}`)}
            aria-selected={isShown}
            aria-disabled={disabled}
            disabled={disabled}
            onPress={() => onOpen(tab)}
            style={[
              styles.tab,
              isShown && { backgroundColor: colors.cardBackground, borderColor: colors.border },
              disabled && styles.disabled,
            ]}
          >
            <Icon name={icon} size={20} color={ink} />
            <Text tinted={!isShown} size="small" weight="medium" color={ink} style={styles.name}>
              {t(`trip.import_tab_${tab}`)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', padding: space.xs, borderRadius: radius.l },
  tab: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    paddingVertical: space.s,
    paddingHorizontal: 2,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: 'transparent',
    borderRadius: radius.m,
  },
  name: { textAlign: 'center' },
  disabled: { opacity: 0.5 },
});
