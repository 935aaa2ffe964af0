import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { TALL_SHEET_SHARE } from '@/search/forms/SearchFormFrame';

import { addTexts } from './addTexts';

type Props = {
  title: string;
  dates: string;
  /** To the fields that were searched with. */
  onBack: () => void;
  children: ReactNode;
};

/** What was searched for, and what there is of it. */
export function OffersFrame({ title, dates, onBack, children }: Props) {
  const t = useTexts(addTexts);
  const { colors } = useColors();
  const height = useWindowDimensions().height * TALL_SHEET_SHARE;
  return (
    <View style={{ height, flexShrink: 1 }}>
      <View style={styles.head}>
        <IconButton
          icon="chevron-back"
          label={t('trip_trackings.change_search')}
          onPress={onBack}
        />
        <View style={styles.words}>
          <Text weight="bold" numberOfLines={1}>
            {title}
          </Text>
          <Text size="small" color="textSecondary" numberOfLines={1}>
            {dates}
          </Text>
        </View>
      </View>
      {/* The ground that cards stand out from. */}
      <View style={[styles.offers, { backgroundColor: colors.background }]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingBottom: space.s,
  },
  offers: { flex: 1 },
  words: { flex: 1, minWidth: 0 },
});
