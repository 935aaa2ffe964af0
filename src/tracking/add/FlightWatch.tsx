import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import type { NewFlightTracking } from '@/offers/watches/trackingCalls';
import type { FlightSearchParams } from '@/records/flightOffer';
import type { createFlightForm } from '@/search/forms/createFlightForm';
import { FlightFields } from '@/search/forms/FlightFields';
import { flightFormTexts } from '@/search/forms/flightFormTexts';
import { flightSearchOf } from '@/search/forms/flightValues';
import { SearchFormFrame } from '@/search/forms/SearchFormFrame';

import { addTexts } from './addTexts';
import { FlightsToWatch } from './FlightsToWatch';
import { isSameCity } from './tripPresets';
import type { Watching } from './useWatching';
import { anyFlight } from './wishes';

type Props = {
  form: ReturnType<typeof createFlightForm>;
  watching: Watching<NewFlightTracking>;
  /** Of the watch that is changed: its price is one of that cabin. */
  cabinClass?: string;
  /** A new watch gets its first price by itself. One that is changed needs that of an offer. */
  isNew?: boolean;
  /** Over the fields. */
  above?: ReactNode;
};

/** Says which flights a watch is about, and finds them. */
export function FlightWatch({ form, watching, cabinClass, isNew = false, above }: Props) {
  const t = useTexts(addTexts, flightFormTexts);
  const { values, problem, isLocating } = useStore(form.store);
  const [search, setSearch] = useState<FlightSearchParams | null>(null);
  if (search) {
    const back = ({ start_date: start, end_date: end }: FlightSearchParams) => {
      form.change({ start, ...(end && { end }) });
      setSearch(null);
    };
    return <FlightsToWatch search={search} watching={watching} onBack={back} />;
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
      categories={above}
      problem={isSame ? t('trip_trackings.same_city') : problem}
      button={
        <View style={{ gap: space.s }}>
          <Button
            wide
            icon="search"
            title={t('flight.search_flights')}
            busy={isLocating}
            disabled={isSame || watching.isSaving}
            onPress={go(setSearch)}
          />
          {isNew && (
            <Button
              wide
              kind="quiet"
              title={t('trip_trackings.watch_cheapest_fare')}
              busy={watching.isSaving}
              disabled={isSame}
              onPress={go((wanted) => void watching.track(anyFlight(wanted)))}
            />
          )}
        </View>
      }
    >
      <FlightFields form={form} disabled={watching.isSaving} />
    </SearchFormFrame>
  );
}
