import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { space } from '@/core/ui/scale';
import { flightStripCaption } from '@/offers/strip/flightStripCaption';
import { stripTexts } from '@/offers/strip/stripTexts';
import { offerFlightNumbers } from '@/offers/trackings/offersToTrack';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { flightFormRoute } from '../../criteria/flightResultsRoute';
import { DatedResults } from '../DatedResults';
import { type DatedResultsGiven, useDatedResults } from '../useDatedResults';
import { FlightList } from './FlightList';
import { flightOffers } from './flightOffers';
import { flightResultTexts } from './flightResultTexts';

type Props = DatedResultsGiven<FlightSearchParams, FlightOffer> & {
  /** Beside its form, without a frame of its own. */
  embedded?: boolean;
  /** The number of the flight that the list begins with, and then of the first in sight. */
  place?: number;
  onPlace?: (place: number) => void;
  /** The numbers of the flight that the traveller has come for, joined by commas. */
  tracked?: string;
};

/** The flights of a search, the cheapest first, and the prices of the days around it. */
export function FlightResults({ embedded, place = 0, onPlace, tracked, ...given }: Props) {
  const t = useTexts(flightResultTexts, stripTexts);
  const locale = useLocale();
  const results = useDatedResults(flightOffers, given);
  const { search, isSearching } = results;
  const { start_date: start, end_date: end, one_way: oneWay } = search;
  return (
    <DatedResults
      embedded={embedded}
      results={results}
      title={t('flight.search_result')}
      subtitle={formatPlanDates({ from_date: start, to_date: oneWay ? null : end }, locale)}
      kind="flight"
      caption={start && flightStripCaption(t, { oneWay, start, end })}
      searching={{ text: t('flight.searching'), cardHeight: 170 }}
      nothing={{
        icon: 'plane',
        title: t('flight.no_flights_found'),
        text: t('flight.try_adjusting_search'),
      }}
      form={{
        route: flightFormRoute(search),
        title: t('flight.search'),
        isBehind: !!given.offers,
      }}
    >
      {(offers) => {
        const wanted = start === given.params.start_date ? tracked : undefined;
        const found = offers.findIndex((offer) => offerFlightNumbers(offer).join() === wanted);
        return (
          <>
            {wanted && found < 0 && (
              <View style={styles.gone}>
                <Banner
                  kind="warning"
                  title={wanted.replaceAll(',', ' · ')}
                  text={t('flight.tracked_gone')}
                />
              </View>
            )}
            <FlightList
              key={start}
              offers={offers}
              search={search}
              isSearching={isSearching}
              place={(search === given.params && place) || Math.max(0, found)}
              onPlace={onPlace}
            />
          </>
        );
      }}
    </DatedResults>
  );
}

const styles = StyleSheet.create({
  gone: { paddingHorizontal: space.l, paddingBottom: space.s },
});
