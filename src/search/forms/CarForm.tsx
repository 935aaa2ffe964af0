import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import type { FieldPlace } from '@/maps/places/place.types';
import { PlaceField } from '@/maps/places/PlaceField';
import { DateRangeField } from '@/offers/fields/DateRangeField';
import { TimeField } from '@/offers/fields/TimeField';
import { PartnerBookingButton } from '@/offers/partners/PartnerBookingButton';
import { generateAffiliateLinks } from '@/offers/partners/partnerLinks';
import { useAffiliateConfig } from '@/offers/partners/useAffiliateConfig';

import { type CarSearch, carWish, isBackTooEarly } from '../criteria/carSearch';
import { searchTexts } from '../criteria/searchTexts';
import { datesInAddress } from './addressDates';
import { carFormTexts } from './carFormTexts';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';

const NOWHERE: FieldPlace = { text: '' };

/** What the traveller has yet to say, as the key of its text. */
function missingIn({ pickup, dropoff, pickupDate, dropoffDate }: CarSearch) {
  if (!pickup.text.trim()) return 'car_rental.enter_pickup_location';
  if (dropoff && !dropoff.text.trim()) return 'car_rental.enter_dropoff_location';
  if (!pickupDate) return 'car_rental.enter_pickup_date';
  return dropoffDate ? null : 'car_rental.enter_dropoff_date';
}

/** Cars are found and rented at a partner's, which this fills in. */
export function CarForm({ address, ...frame }: SearchFormProps) {
  const t = useTexts(carFormTexts, searchTexts, commonTexts);
  const config = useAffiliateConfig();
  const [isElsewhere, setElsewhere] = useState(false);
  const [elsewhere, setDropoff] = useState(NOWHERE);
  const [entered, setEntered] = useState(() => {
    const { start, end } = datesInAddress(address);
    return {
      pickup: NOWHERE,
      pickupDate: start,
      pickupTime: '10:00',
      dropoffDate: end,
      dropoffTime: '10:00',
    };
  });
  const change = (part: Partial<typeof entered>) => setEntered({ ...entered, ...part });
  const search: CarSearch = { ...entered, dropoff: isElsewhere ? elsewhere : null };
  const wish = carWish(search);

  function explain(): void {
    const missing = missingIn(search);
    if (missing) dialog.notice(t('common.missing_information'), t(missing));
    else
      dialog.notice(t(isBackTooEarly(search) ? 'car_rental.back_too_early' : 'search.no_partner'));
  }
  return (
    <SearchFormFrame
      {...frame}
      problem={null}
      button={
        <PartnerBookingButton
          icon="search"
          title={t('car_rental.reserve')}
          busy={config === undefined}
          links={wish ? generateAffiliateLinks('car', wish, config) : []}
          onMissing={explain}
          testID="car-rental-reserve"
        />
      }
    >
      <PlaceField
        label={t('car_rental.pickup_location')}
        placeholder={t('car_rental.place_hint')}
        icon="pin"
        types="flights"
        value={search.pickup}
        onChange={(pickup) => change({ pickup })}
        testID="car-pickup-location-input"
      />
      <RowGroup>
        <Row
          title={t('car_rental.different_dropoff')}
          checked={isElsewhere}
          onPress={() => setElsewhere(!isElsewhere)}
        />
      </RowGroup>
      {isElsewhere && (
        <PlaceField
          label={t('car_rental.dropoff_location')}
          placeholder={t('car_rental.place_hint')}
          icon="pin"
          types="flights"
          value={elsewhere}
          onChange={setDropoff}
          testID="car-dropoff-location-input"
        />
      )}
      <DateRangeField
        start={search.pickupDate}
        end={search.dropoffDate}
        onChange={({ start, end }) => change({ pickupDate: start, dropoffDate: end })}
        startLabel={t('car_rental.pickup_date')}
        endLabel={t('car_rental.dropoff_date')}
      />
      <View style={styles.times}>
        <View style={styles.side}>
          <TimeField
            label={t('car_rental.pickup_time')}
            value={search.pickupTime}
            onChange={(pickupTime) => change({ pickupTime })}
          />
        </View>
        <View style={styles.side}>
          <TimeField
            label={t('car_rental.dropoff_time')}
            value={search.dropoffTime}
            onChange={(dropoffTime) => change({ dropoffTime })}
          />
        </View>
      </View>
    </SearchFormFrame>
  );
}

const styles = StyleSheet.create({
  times: { flexDirection: 'row', gap: space.m },
  side: { flex: 1 },
});
