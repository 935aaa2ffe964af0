import { useEffect, useEffectEvent } from 'react';

import { resolveCurrentCity } from '@/core/location/currentCity';
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import type { createFlightForm } from '@/search/forms/createFlightForm';

import { addTexts } from './addTexts';
import { FLIGHT_LEGS, type FlightLeg, homeEnd, type TripPresets } from './tripPresets';

type Props = {
  form: ReturnType<typeof createFlightForm>;
  /** Without a trip, only the traveller's own city is found. */
  presets: TripPresets | null;
  leg: FlightLeg | null;
  onLeg: (leg: FlightLeg) => void;
};

/** Fills the form with one of the trip's ways, and with the city that the traveller is in. */
export function FlightStart({ form, presets, leg, onLeg }: Props) {
  const t = useTexts(addTexts);
  const findHome = useEffectEvent(() => {
    const end = homeEnd(leg);
    if (!form.store.getState().values[end].text) void form.fillIn(end, resolveCurrentCity);
  });
  useEffect(() => findHome(), [form, leg]);
  if (!presets) return null;

  const choose = (next: FlightLeg) => {
    const { values } = form.store.getState();
    form.change(presets.wayOf(next, values[homeEnd(leg)]));
    onLeg(next);
  };
  return (
    <ChipRow title={t('trip_trackings.from_trip')} wrap>
      {FLIGHT_LEGS.map((each) => (
        <Chip
          key={each}
          role="radio"
          title={t(`trip_trackings.leg_${each}`)}
          selected={each === leg}
          onPress={() => choose(each)}
        />
      ))}
    </ChipRow>
  );
}
