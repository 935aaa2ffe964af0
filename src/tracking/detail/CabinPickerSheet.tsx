import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { formatMoney } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { cabinLabelKey, sailingPrice } from '@/offers/cruises/cabins';
import { sailingTexts } from '@/offers/cruises/sailingTexts';
import { sailingSummary } from '@/offers/cruises/sailingWords';
import { priceTrackings } from '@/offers/trackings/priceTrackings';
import { trackTexts } from '@/offers/trackings/trackTexts';
import { CABIN_CATEGORIES, type CabinCategory } from '@/records/cruiseSailing';
import type { CruiseTracking } from '@/records/priceTracking';

import { cabinTexts } from './cabinTexts';
import { offerTexts } from './offerTexts';

/** The first is whichever costs the least. */
const CHOICES = ['', ...CABIN_CATEGORIES] as const;
type Choice = '' | CabinCategory;

type Props = {
  visible: boolean;
  tracking: CruiseTracking;
  onClose: () => void;
  /** The tracking follows another cabin now. */
  onDone: () => void;
};

/** Which cabin of a cruise a tracking follows. */
export function CabinPickerSheet({ visible, tracking, onClose, onDone }: Props) {
  const t = useTexts(cabinTexts, sailingTexts, offerTexts, trackTexts);
  const locale = useLocale();
  const { last_offer_summary: found = {} } = tracking;
  const priceOf = (choice: Choice) => sailingPrice(found, choice || null);
  const money = (price: number) =>
    formatMoney(locale, price, found.currency || tracking.currency || 'USD');
  const present = tracking.cabin_category || '';
  const first = priceOf(present) ? present : '';
  const [picked, setPicked] = useState<Choice | null>(null);
  const [isSaving, setIsSaving] = useState(false);
  const chosen = picked ?? first;
  const price = priceOf(chosen);

  const close = () => {
    if (isSaving) return;
    setPicked(null);
    onClose();
  };
  async function save(): Promise<void> {
    setIsSaving(true);
    try {
      await priceTrackings.change(tracking.id, { cabin_category: chosen });
      setPicked(null);
      onDone();
      onClose();
    } catch (error) {
      const isLimit = failureOf(error).data.upgrade_required;
      const title = isLimit ? 'flight_tracking.limit_title' : 'cruise.change_failed';
      dialog.notice(t(title), getNetworkErrorMessage(error));
    } finally {
      setIsSaving(false);
    }
  }

  return (
    <BottomSheet
      visible={visible}
      title={t('cruise.watch_title', { ship: tracking.ship_name || tracking.label || '' })}
      onClose={close}
      footer={
        <Button
          wide
          title={t('cruise.watch_cta', {
            cabin: t(cabinLabelKey(chosen)),
            price: price ? money(price) : '—',
          })}
          busy={isSaving}
          disabled={!price}
          onPress={() => void save()}
        />
      }
    >
      <View style={styles.content}>
        <Text color="textSecondary">
          {sailingSummary(locale, { ...tracking, departure_port_name: tracking.departure_port })}
        </Text>
        <RowGroup>
          {CHOICES.map((choice) => {
            const amount = priceOf(choice);
            return (
              <Row
                key={choice}
                role="radio"
                title={t(cabinLabelKey(choice))}
                text={choice ? undefined : t('cruise.cabin.cheapest_hint')}
                value={amount ? money(amount) : t('cruise.sold_out')}
                checked={choice === chosen}
                disabled={!amount || isSaving}
                onPress={() => setPicked(choice)}
              />
            );
          })}
        </RowGroup>
        <Text size="small" color="textSecondary">
          {t('cruise.watch_note')}
        </Text>
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ content: { gap: space.m } });
