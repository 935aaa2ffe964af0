import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { space, type textSize } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { PriceTracking } from '@/records/priceTracking';
import { SUBTITLE_SEPARATOR } from '@/trips/words/tripPeople';

import { trackingRow } from './trackingRow';

type Props = {
  tracking: PriceTracking;
  /** Where it stands on its line. */
  align?: 'start' | 'end';
  size?: keyof typeof textSize;
};

/** What a tracked thing costs now: for one person, or for a room and night, and in all, for whom. */
export function TrackingPriceStack({ tracking, align = 'end', size = 'body' }: Props) {
  const { price, unit, subline, party } = trackingRow(useLocale(), tracking);
  const isPriced = tracking.current_price !== null;
  const about = [subline, party].filter(Boolean).join(SUBTITLE_SEPARATOR);
  const side = align === 'end' ? 'flex-end' : 'flex-start';
  return (
    <View style={{ alignItems: side }}>
      <View style={[styles.line, { justifyContent: side }]}>
        <Text size={size} weight="bold" color={isPriced ? 'text' : 'textSecondary'}>
          {price}
        </Text>
        {isPriced && !!unit && (
          <Text size="caption" color="textSecondary">
            {unit}
          </Text>
        )}
      </View>
      {!!about && (
        <Text size="caption" color="textSecondary">
          {about}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.xs },
});
