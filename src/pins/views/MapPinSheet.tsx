/*
 * Offers what can be done with a place that was just chosen on the map. The place lives in the
 * controls as newAt: while it is set the sheet is open, and clearing it closes the sheet. The
 * heading tells where the place is, and below it the chosen mode draws its own view, which gets
 * the place, the controls and a way to close.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { isolated } from '@/core/texts/isolated';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { describeNear, formatCoordinates } from '@/maps/routes/nearness';
import type { DayItinerary } from '@/records/trip';

import { pinViewTexts } from './pinViewTexts';
import { type ModeProps, type PlaceMode, placeModes } from './placeModes';
import type { DayMapPinControls } from './useDayMapPinControls';

interface Props {
  day: DayItinerary;
  controls: DayMapPinControls;
  /**
   * Must not be empty, since the first entry is the one that starts out chosen. With a single mode
   * the switch is left out.
   */
  modes?: PlaceMode[];
}

/** What to do with the place that was pressed long. */
export function MapPinSheet({ day, controls, modes = placeModes }: Props) {
  const t = useTexts(pinViewTexts);
  const { newAt, show } = controls;
  const onClose = () => show({ newAt: null });
  // The sheet neither scrolls nor pads, so the line below brings its own padding and scrolling is
  // left to the mode's view. An empty description is filtered out, so no separator is left
  // dangling after the coordinates.
  return (
    <BottomSheet
      visible={!!newAt}
      onClose={onClose}
      title={t('map_pins.title')}
      scroll={false}
      padded={false}
    >
      {newAt && (
        <>
          <Text size="small" color="textSecondary" numberOfLines={2} style={styles.where}>
            {[isolated(formatCoordinates(newAt)), describeNear(newAt, day.destinations ?? [])]
              .filter(Boolean)
              .join(' · ')}
          </Text>
          <ChosenMode modes={modes} at={newAt} controls={controls} onClose={onClose} />
        </>
      )}
    </BottomSheet>
  );
}

/**
 * A component of its own so that the choice lives only while a place is set: after closing, the
 * next place starts with the first mode again.
 */
function ChosenMode({ modes, ...given }: ModeProps & { modes: PlaceMode[] }) {
  const t = useTexts(pinViewTexts);
  // Holds the mode object itself, and the chips compare by identity. Switching to a mode with a
  // different View component unmounts the old one, and with it whatever that view kept in its own
  // state.
  const [mode, setMode] = useState(modes[0]);
  return (
    <>
      {modes.length > 1 && (
        <View
          role="radiogroup"
          aria-label={t('place_sheet.mode_switch_label')}
          style={styles.modes}
        >
          {modes.map((one) => (
            <Chip
              key={one.key}
              role="radio"
              title={t(one.title)}
              selected={one === mode}
              onPress={() => setMode(one)}
            />
          ))}
        </View>
      )}
      <mode.View {...given} />
    </>
  );
}

const styles = StyleSheet.create({
  where: { flexShrink: 0, paddingHorizontal: space.xl, paddingBottom: space.m },
  modes: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    paddingHorizontal: space.xl,
    paddingBottom: space.m,
  },
});
