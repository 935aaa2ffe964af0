import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';
import type { AgencyBrand } from '@/records/trip';

import { departureTexts } from './departureTexts';

interface Props {
  brand: AgencyBrand | null | undefined;
  children?: ReactNode;
}

/** Whose trip it is, in the agency's colour, and what else stands on its card. */
export function BrandCard({ brand, children }: Props) {
  const t = useTexts(departureTexts);
  return (
    <Card padded={false}>
      {!!brand?.color && <View style={[styles.band, { backgroundColor: brand.color }]} />}
      <View style={styles.content}>
        {brand && (
          <View style={styles.head}>
            {!!brand.logo_url && <Picture uri={brand.logo_url} alt="" style={styles.logo} />}
            <View style={styles.words}>
              <Text size="small" color="textSecondary">
                {t('agency_departure.organized_by')}
              </Text>
              <Text size="title" weight="bold">
                {brand.name}
              </Text>
            </View>
          </View>
        )}
        {children}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  band: { height: 5 },
  content: { gap: space.l, padding: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  logo: { width: 48, height: 48, borderRadius: radius.m },
  words: { flex: 1 },
});
