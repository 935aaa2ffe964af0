import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { dialog } from '@/core/ui/dialog';
import { space } from '@/core/ui/scale';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { joinNames, liveLineNames } from '@/offers/cruises/cruiseLines';
import { cruiseLinks } from '@/offers/cruises/cruiseLinks';
import { hasLiveCruisePrices } from '@/offers/cruises/cruiseRegions';
import { DateRangeField } from '@/offers/fields/DateRangeField';
import { NumberField } from '@/offers/fields/NumberField';
import { PartnerBookingButton } from '@/offers/partners/PartnerBookingButton';
import { useAffiliateConfig } from '@/offers/partners/useAffiliateConfig';
import type { CruiseSearchForm } from '@/records/cruiseSailing';

import { cruiseResultsRoute, readCruiseForm } from '../criteria/cruiseResultsRoute';
import { searchTexts } from '../criteria/searchTexts';
import { cruiseFormTexts } from './cruiseFormTexts';
import { RegionsField } from './RegionsField';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';

/** Finds cruises with the prices of their lines, or leads to a partner where nobody gathers them. */
export function CruiseForm({ address, onFound, ...frame }: SearchFormProps) {
  const t = useTexts(cruiseFormTexts, searchTexts, commonTexts, clientTexts);
  const config = useAffiliateConfig();
  const { online } = useNetworkState();
  const [isRefused, setRefused] = useState(false);
  const [entered, setEntered] = useState(() => readCruiseForm(address));
  const change = (part: Partial<CruiseSearchForm>) => setEntered({ ...entered, ...part });
  const [least, most] = [entered.min_duration, entered.max_duration].map(
    (nights) => parseInt(nights, 10) || null,
  );
  const setNights = (min: number, max: number) =>
    change({ min_duration: `${min}`, max_duration: `${max}` });

  const isLive = config?.cruise?.live_prices === true;
  const regions = entered.selected_destinations;
  // What can't be seen among the choices can't be taken back either, and so doesn't count.
  const form = isLive
    ? { ...entered, selected_destinations: regions.filter(hasLiveCruisePrices) }
    : entered;
  const missing = !form.start_date
    ? t('cruise.enter_start_date')
    : !form.end_date
      ? t('cruise.enter_end_date')
      : null;
  const askFor = (what: string) => dialog.notice(t('common.missing_information'), what);

  function findPrices(): void {
    if (missing) return askFor(missing);
    setRefused(!online);
    if (online) onFound(cruiseResultsRoute(form));
  }
  return (
    <SearchFormFrame
      {...frame}
      problem={isRefused && !online ? t('common.network_failed') : null}
      button={
        isLive ? (
          { title: t('cruise.find_prices'), onPress: findPrices, testID: 'cruise-find-prices' }
        ) : (
          <PartnerBookingButton
            icon="search"
            title={t('cruise.search')}
            busy={config === undefined}
            links={cruiseLinks(form, config)}
            onMissing={() => (missing ? askFor(missing) : dialog.notice(t('search.no_partner')))}
            testID="cruise-search-expedia"
          />
        )
      }
    >
      <DateRangeField
        start={form.start_date}
        end={form.end_date}
        onChange={({ start, end }) => change({ start_date: start, end_date: end })}
        startLabel={t('cruise.start_date')}
        endLabel={t('cruise.end_date')}
      />
      <View style={styles.nights}>
        {/* No cruise has twelve nights at least and nine at most: the other number follows. */}
        <View style={styles.side}>
          <NumberField
            label={t('cruise.min_nights')}
            value={least}
            onChange={(nights) => setNights(nights, Math.max(nights, most ?? nights))}
          />
        </View>
        <View style={styles.side}>
          <NumberField
            label={t('cruise.max_nights')}
            value={most}
            onChange={(nights) => setNights(Math.min(nights, least ?? nights), nights)}
          />
        </View>
      </View>
      <RegionsField
        value={form.selected_destinations}
        onChange={(selected_destinations) => change({ selected_destinations })}
        liveOnly={isLive}
      />
      {isLive && (
        <Banner
          icon="boat"
          title={t('cruise.live_prices_title')}
          text={t('cruise.live_prices_body', { lines: joinNames(liveLineNames(config)) })}
          testID="cruise-live-prices-info"
        />
      )}
    </SearchFormFrame>
  );
}

const styles = StyleSheet.create({
  nights: { flexDirection: 'row', gap: space.m },
  side: { flex: 1 },
});
