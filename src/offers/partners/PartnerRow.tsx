import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { AffiliateLink } from './partnerLinks';
import { partnerTexts } from './partnerTexts';

type Props = { link: AffiliateLink; onPress: () => void };

/** One of several partners. Its initial stands where a logo would. */
export function PartnerRow({ link, onPress }: Props) {
  const t = useTexts(partnerTexts);
  const { colors } = useColors();
  return (
    <Row
      leading={
        <View style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
          <Text tinted weight="bold" color="primary" allowFontScaling={false}>
            {link.provider[0].toUpperCase()}
          </Text>
        </View>
      }
      title={t(link.displayName)}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  mark: { width: 36, height: 36, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
});
