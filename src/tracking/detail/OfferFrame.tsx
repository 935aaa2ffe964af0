import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { offerTexts } from './offerTexts';

type Props = {
  /** The one offer that is tracked, or that it is the cheapest. */
  pin: string;
  hint?: string;
  children: ReactNode;
};

/** What a tracking follows, and below what was found at the latest check. */
export function OfferFrame({ pin, hint, children }: Props) {
  const t = useTexts(offerTexts);
  return (
    <View style={styles.part}>
      <View>
        <Text size="small" weight="bold" color="textSecondary" heading>
          {t('trip_trackings.watching_title')}
        </Text>
        <Text size="title" weight="bold">
          {pin}
        </Text>
        {!!hint && (
          <Text size="small" color="textSecondary">
            {hint}
          </Text>
        )}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ part: { gap: space.m } });
