import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button, type ButtonProps } from '@/core/ui/Button';
import { openLink } from '@/core/ui/links';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';

import type { AffiliateLink } from './partnerLinks';
import { PartnerRow } from './PartnerRow';
import { partnerTexts } from './partnerTexts';

/** Whose prices may be others than those that the app shows. */
const OWN_PRICES: Record<string, string> = {
  expedia: 'Expedia',
  hotels_com: 'Hotels.com',
  vrbo: 'VRBO',
  agoda: 'Agoda',
  getyourguide: 'GetYourGuide',
};

interface Props extends Pick<ButtonProps, 'kind' | 'small' | 'icon' | 'busy' | 'testID'> {
  links: AffiliateLink[];
  /** The app's own booking, which is offered first. */
  own?: { label: string; onPress: () => void } | null;
  title?: string;
  /** What is booked, read out where several such buttons stand in a list. */
  about?: string;
  /** The button shows also where only the app itself sells it. */
  always?: boolean;
  /** For forms: the button shows also without links, and then says what they need. */
  onMissing?: () => void;
  /** Hears which partner was opened. */
  onOpen?: (link: AffiliateLink) => void;
}

/** Leads to the partner that sells it; where there are several, one chooses. */
export function PartnerBookingButton({ links, own, title, about, ...rest }: Props) {
  const { always, onMissing, onOpen, ...look } = rest;
  const t = useTexts(partnerTexts);
  const [choosing, setChoosing] = useState(false);
  const afterSheet = useAfterSheet();
  if (!links.length && !onMissing && !(always && own)) return null;

  const only = links.length === 1 && !own ? links[0] : null;
  const open = async (link: AffiliateLink) => {
    setChoosing(false);
    if (await openLink(link.url)) onOpen?.(link);
    else console.error('[PartnerBookingButton] not opened:', link.url);
  };
  const press = () => {
    if (only) void open(only);
    else if (links.length || own) setChoosing(true);
    else onMissing?.();
  };
  const words = title ?? t(only ? only.displayName : 'affiliate.book_now');
  const provider = only && OWN_PRICES[only.provider];
  return (
    <View style={styles.all}>
      <Button wide title={words} about={about} onPress={press} {...look} />
      {provider && <PriceNote text={t('affiliate.price_may_vary_on', { provider })} />}
      <BottomSheet
        visible={choosing}
        onClose={() => setChoosing(false)}
        title={t('affiliate.choose_provider')}
      >
        <View style={styles.choice}>
          {links.some((link) => OWN_PRICES[link.provider]) && (
            <PriceNote text={t('affiliate.price_may_vary')} />
          )}
          {own && (
            <Button
              wide
              title={own.label}
              onPress={() => {
                setChoosing(false);
                afterSheet(own.onPress);
              }}
            />
          )}
          {links.length > 0 && (
            <RowGroup>
              {links.map((link) => (
                <PartnerRow key={link.provider} link={link} onPress={() => void open(link)} />
              ))}
            </RowGroup>
          )}
        </View>
      </BottomSheet>
    </View>
  );
}

const PriceNote = ({ text }: { text: string }) => (
  <Text size="caption" color="textSecondary" align="center" testID="affiliate-price-note">
    {text}
  </Text>
);

const styles = StyleSheet.create({
  all: { gap: space.xs },
  choice: { gap: space.l },
});
