import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { PlaceField } from '@/maps/places/PlaceField';
import { DateRangeField } from '@/offers/fields/DateRangeField';
import { PassengersField } from '@/offers/fields/PassengersField';

import type { createFlightForm } from './createFlightForm';
import { flightFormTexts } from './flightFormTexts';
import { returnDay } from './flightValues';

type Props = {
  form: ReturnType<typeof createFlightForm>;
  disabled?: boolean;
  /** One flies to where one is now. */
  isWayHome?: boolean;
};

/** From where to where, when, and who comes along. */
export function FlightFields({ form, disabled, isWayHome = false }: Props) {
  const t = useTexts(flightFormTexts);
  const { values, isLocating } = useStore(form.store);
  const { from, to, start, end, oneWay, party } = values;
  const hint = (isHere: boolean) =>
    t(isLocating && isHere ? 'flight.finding_location' : 'flight.place_hint');
  return (
    <>
      <PlaceField
        label={t('flight.leaving_from')}
        placeholder={hint(!isWayHome)}
        icon="plane"
        types="flights"
        allowsCurrentLocation
        value={from}
        onChange={form.changeOrigin}
        disabled={disabled}
        testID="flight-origin-input"
      />
      <PlaceField
        label={t('flight.going_to')}
        placeholder={hint(isWayHome)}
        icon="pin"
        types="flights"
        allowsCurrentLocation={isWayHome}
        value={to}
        onChange={form.changeDestination}
        disabled={disabled}
        testID="flight-destination-input"
      />
      <RowGroup>
        <Row
          title={t('flight.one_way_flight')}
          checked={oneWay}
          disabled={disabled}
          onPress={() => form.change({ oneWay: !oneWay })}
          testID="flight-one-way-toggle"
        />
      </RowGroup>
      <DateRangeField
        start={start}
        end={returnDay(values)}
        oneWay={oneWay}
        onChange={(days) => form.change({ start: days.start, end: oneWay ? end : days.end })}
        startLabel={t('flight.departure_date')}
        endLabel={t('flight.return_date')}
        disabled={disabled}
      />
      <PassengersField
        label={t('flight.passengers')}
        party={party}
        onChange={(everybody) => form.change({ party: everybody })}
        disabled={disabled}
      />
    </>
  );
}
