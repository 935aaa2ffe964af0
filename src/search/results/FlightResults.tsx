import { StyleSheet, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { DateStrip } from '@/offers/strip/DateStrip';
import { flightStripCaption } from '@/offers/strip/flightStripCaption';
import { stripTexts } from '@/offers/strip/stripTexts';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { isOneWayFlight } from '../criteria/flightSearch';
import { flightFormRoute } from '../criteria/flightResultsRoute';
import { FlightList, FlightListSkeleton } from './FlightList';
import { flightResultTexts } from './flightResultTexts';
import { NoFlights } from './NoFlights';
import { ResultsPaneHeader } from './ResultsPaneHeader';
import { type FlightResultsGiven, useFlightResults } from './useFlightResults';

type Props = FlightResultsGiven & {
  /** Beside its form, without a frame of its own. */
  embedded?: boolean;
  /** The number of the flight that the list begins with, and then of the first in sight. */
  place?: number;
  onPlace?: (place: number) => void;
};

/** The flights of a search, the cheapest first, and the prices of the days around it. */
export function FlightResults({ embedded = false, place, onPlace, ...given }: Props) {
  const t = useTexts(flightResultTexts, stripTexts, commonTexts, clientTexts);
  const locale = useLocale();
  const { search, offers, date, isSearching, error, online, travellers, cells, pick, retry } =
    useFlightResults(given);
  const { start_date, end_date } = search;
  const oneWay = isOneWayFlight(search);

  // Only a form hands its flights over: after a reload or a link there is none to go back to.
  const toForm = () =>
    given.offers && router.canGoBack() ? router.back() : router.replace(flightFormRoute(search));
  const change = embedded ? undefined : { title: t('flight.search'), onPress: toForm };
  const isWaiting = isSearching || !offers;
  const problem =
    !online && isWaiting
      ? t('common.network_failed')
      : error
        ? getNetworkErrorMessage(error, t('common.error'))
        : null;

  const header = {
    title: t('flight.search_result'),
    subtitle: formatPlanDates({ from_date: start_date, to_date: oneWay ? null : end_date }, locale),
  };
  const content = (
    <>
      {!!start_date && (cells || online) && (
        <DateStrip
          cells={cells}
          selected={date}
          caption={flightStripCaption(t, { oneWay, start: start_date, end: end_date })}
          onSelect={pick}
        />
      )}
      {problem && offers && (
        <View style={styles.notice}>
          <ErrorNotice text={problem} onRetry={retry} />
        </View>
      )}
      {offers?.length ? (
        <FlightList
          key={start_date}
          offers={offers}
          search={search}
          travellers={travellers}
          isSearching={isSearching}
          place={search === given.params ? place : 0}
          onPlace={onPlace}
        />
      ) : isWaiting && !problem ? (
        <FlightListSkeleton />
      ) : (
        <NoFlights
          problem={offers ? null : problem}
          online={online}
          retry={retry}
          change={change}
        />
      )}
    </>
  );
  if (embedded)
    return (
      <View style={styles.pane}>
        <ResultsPaneHeader {...header} />
        {content}
      </View>
    );
  return (
    <Screen {...header} back={toForm} scroll={false} padded={false}>
      {content}
    </Screen>
  );
}

const styles = StyleSheet.create({
  pane: { flex: 1 },
  notice: { paddingHorizontal: space.l, paddingBottom: space.s },
});
