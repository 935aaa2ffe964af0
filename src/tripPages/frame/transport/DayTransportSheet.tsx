/*
 * Lets the traveller pick how to get around on a day and saves each pick at once. A press goes to
 * `setDayTransport`; the new mode is not kept here but comes back through the `day` prop, once the
 * page has heard of the change. Only the pending choice and the last error are local state. "Done"
 * therefore just closes the sheet.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { DayItinerary, TravelMode, Trip } from '@/records/trip';

import { setDayTransport } from './setDayTransport';
import { TRANSPORT_ICONS } from './transportIcons';
import { transportTexts } from './transportTexts';

/**
 * String keys keep the order in which they are written, so the rows run from walking to boat.
 * `Object.keys` gives plain strings, hence the cast.
 */
const MODES = Object.keys(TRANSPORT_ICONS) as TravelMode[];

/**
 * Kept apart from the sheet's own props, so that the rest in `DayTransportSheet` is just what
 * `TransportChoice` takes.
 */
type ChoiceProps = { trip: Trip; day: DayItinerary };
type Props = ChoiceProps & { visible: boolean; onClose: () => void };

/** How one gets around on a day: chosen by hand, or left to the backend. */
export function DayTransportSheet({ visible, onClose, ...choice }: Props) {
  const t = useTexts(transportTexts, commonTexts);
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('transport.sheet.title')}
      footer={<Button wide title={t('common.done')} onPress={onClose} />}
    >
      <TransportChoice {...choice} />
    </BottomSheet>
  );
}

function TransportChoice({ trip, day }: ChoiceProps) {
  const t = useTexts(transportTexts);
  // The choice that is being saved, and null when none is. It spins its own row and disables all
  // of them, so two requests can't overtake each other.
  const [chosen, setChosen] = useState<TravelMode | 'auto' | null>(null);
  const [problem, setProblem] = useState<string | null>(null);

  // Catches its own failures, which is why the rows can call it with `void`.
  async function choose(mode: TravelMode | 'auto'): Promise<void> {
    setChosen(mode);
    // An older error goes away as soon as a new try begins.
    setProblem(null);
    try {
      await setDayTransport(trip, day, mode);
    } catch (error) {
      setProblem(getNetworkErrorMessage(error, t('transport.picker.error')));
    } finally {
      // Runs after success and failure alike; otherwise the rows would stay disabled after a
      // refusal.
      setChosen(null);
    }
  }

  // The check mark follows `day`, not `chosen`: while the train is being saved, its row is busy
  // and the old mode stays checked. The lock appears only on the day's present mode. "Auto" is no
  // radio, as it is never the state of a day, only a request to find one.
  return (
    <View style={styles.choice}>
      {!!day.name && <Text weight="bold">{day.name}</Text>}
      <Text size="small" color="textSecondary">
        {t('transport.sheet.help')}
      </Text>
      {!!problem && <Banner kind="error" text={problem} />}
      <RowGroup>
        {MODES.map((mode) => (
          <Row
            key={mode}
            role="radio"
            icon={TRANSPORT_ICONS[mode]}
            title={t(`transport.mode.${mode}`)}
            note={
              day.transportation_mode_locked && mode === day.transportation_mode
                ? { icon: 'lock', text: t('transport.picker.locked_hint') }
                : undefined
            }
            checked={mode === day.transportation_mode}
            busy={mode === chosen}
            disabled={!!chosen}
            onPress={() => void choose(mode)}
          />
        ))}
        <Row
          icon="settings"
          title={t('transport.mode.auto')}
          busy={chosen === 'auto'}
          disabled={!!chosen}
          onPress={() => void choose('auto')}
        />
      </RowGroup>
    </View>
  );
}

const styles = StyleSheet.create({ choice: { gap: space.m } });
