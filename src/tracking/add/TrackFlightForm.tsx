import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import type { NewFlightTracking } from '@/offers/trackings/trackingCalls';
import type { FlightSearchParams } from '@/records/flightOffer';
import type { createFlightForm } from '@/search/forms/createFlightForm';
import { FlightFields } from '@/search/forms/FlightFields';
import { flightFormTexts } from '@/search/forms/flightFormTexts';
import { flightSearchOf } from '@/search/forms/flightValues';
import { SearchFormFrame } from '@/search/forms/SearchFormFrame';

import { addTexts } from './addTexts';
import { FlightsToTrack } from './FlightsToTrack';
import { isSameCity } from './tripPresets';
import type { Tracker } from './useTracker';
import { anyFlight } from './wishes';

type Props = {
  form: ReturnType<typeof createFlightForm>;
  tracker: Tracker<NewFlightTracking>;
  /** Of the tracking that is changed: its price is one of that cabin. */
  cabinClass?: string;
  /** A new tracking gets its first price by itself. One that is changed needs that of an offer. */
  isNew?: boolean;
  /** Of a trip: one flies to where one is now. */
  isWayHome?: boolean;
  /** Over the fields. */
  above?: ReactNode;
};

/** Says which flights a tracking is about, and finds them. */
export function TrackFlightForm({ form, tracker, cabinClass, isNew = false, ...props }: Props) {
  const t = useTexts(addTexts, flightFormTexts);
  const { values, problem, isLocating } = useStore(form.store);
  const [search, setSearch] = useState<FlightSearchParams | null>(null);
  if (search) {
    const back = ({ start_date: start, end_date: end }: FlightSearchParams) => {
      form.change({ start, ...(end && { end }) });
      setSearch(null);
    };
    return <FlightsToTrack search={search} tracker={tracker} onBack={back} />;
  }

  const isSame = isSameCity(values.from.text, values.to.text);
  const go = (run: (wanted: FlightSearchParams) => void) => () => {
    if (form.check())
      run({ ...flightSearchOf(values), ...(cabinClass && { cabin_class: cabinClass }) });
  };
  return (
    <SearchFormFrame
      inSheet="tall"
      title=""
      categories={props.above}
      problem={isSame ? t('trip_trackings.same_city') : problem}
      button={
        <View style={{ gap: space.s }}>
          <Button
            wide
            icon="search"
            title={t('flight.search_flights')}
            busy={isLocating}
            disabled={isSame || tracker.isSaving}
            onPress={go(setSearch)}
          />
          {isNew && (
            <Button
              wide
              kind="quiet"
              title={t('trip_trackings.watch_cheapest_fare')}
              busy={tracker.isSaving}
              disabled={isSame}
              onPress={go((wanted) => void tracker.track(anyFlight(wanted)))}
            />
          )}
        </View>
      }
    >
      <FlightFields form={form} disabled={tracker.isSaving} isWayHome={props.isWayHome} />
    </SearchFormFrame>
  );
}
