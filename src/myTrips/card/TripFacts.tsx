import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import type { BasicsSheet } from '@/modify/basics/useTripBasicsEditor';
import { TutorialPart } from '../tutorial/TutorialPart';
import { cardTexts } from './cardTexts';
import { FactChip } from './FactChip';
import type { useTripFacts } from './useTripFacts';

type Facts = ReturnType<typeof useTripFacts>;
type Props = Facts & {
  /** Without it the facts can only be read. */
  onEdit?: (sheet: BasicsSheet) => void;
  inTutorial: boolean;
};

export function TripFacts({ range, month, travelers, onEdit, inTutorial }: Props) {
  const t = useTexts(cardTexts);
  return (
    <View style={styles.row}>
      {(onEdit || !!range) && (
        <TutorialPart name="dates" when={inTutorial}>
          {onEdit ? (
            <DatesChip range={range} month={month} onPress={() => onEdit('dates')} />
          ) : (
            <FactChip icon="calendar" text={range} />
          )}
        </TutorialPart>
      )}
      <TutorialPart name="travelers" when={inTutorial}>
        <FactChip
          icon="users"
          text={travelers}
          label={t('my_trips.change_travelers_label', { travelers })}
          onPress={onEdit && (() => onEdit('travelers'))}
        />
      </TutorialPart>
    </View>
  );
}

type DatesProps = Pick<Facts, 'range' | 'month'> & { onPress: () => void };

function DatesChip({ range, month, onPress }: DatesProps) {
  const t = useTexts(cardTexts, tripTimingTexts);
  if (range)
    return (
      <FactChip
        icon="calendar"
        text={range}
        label={t('my_trips.change_dates_label', { range })}
        onPress={onPress}
      />
    );
  if (month)
    return (
      <FactChip
        icon="calendar"
        text={t('trip_timing.chip_pick_dates', { month })}
        label={t('trip_timing.chip_pick_dates_label', { month })}
        onPress={onPress}
      />
    );
  return <FactChip empty icon="calendar" text={t('my_trips.add_dates')} onPress={onPress} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
});
