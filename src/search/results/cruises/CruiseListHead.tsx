import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Chip } from '@/core/ui/Chip';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useTimeAgo } from '@/core/ui/useTimeAgo';
import { searchLineNames } from '@/offers/cruises/cruiseLines';
import { resultsCountText } from '@/offers/cruises/sailingWords';
import { SAILING_ORDERS, type SailingOrder } from '@/offers/cruises/sortSailings';

import { cruiseResultTexts } from './cruiseResultTexts';
import type { CruiseResultsState } from './useCruiseResults';

type Props = CruiseResultsState & { order: SailingOrder; onOrder: (order: SailingOrder) => void };

/** How many cruises there are, how old their prices, and in which order they stand. */
export function CruiseListHead({ answer, state, online, error, reload, order, onOrder }: Props) {
  const t = useTexts(cruiseResultTexts);
  const locale = useLocale();
  const count = answer?.sailings.length ?? 0;
  const gathered = Date.parse(answer?.last_scraped_at ?? '');
  const time = useTimeAgo(gathered);
  return (
    <View style={styles.head}>
      <View>
        <Text heading weight="bold">
          {resultsCountText(locale, count, searchLineNames(answer))}
        </Text>
        {!Number.isNaN(gathered) && (
          <Text size="small" color="textSecondary">
            {t('cruise.updated_ago', { time })}
          </Text>
        )}
      </View>
      {state === 'refreshing' && online && (
        <Banner icon="refresh" text={t('cruise.refreshing_banner')} />
      )}
      {!!error && (
        <ErrorNotice text={getNetworkErrorMessage(error)} onRetry={() => void reload()} />
      )}
      {count > 1 && (
        <View style={styles.orders}>
          {SAILING_ORDERS.map((each) => (
            <Chip
              key={each}
              small
              role="radio"
              title={t(`cruise.sort.${each}`)}
              selected={each === order}
              onPress={() => onOrder(each)}
            />
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.m },
  orders: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
