import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { StayScope } from '@/trips/edits/placeEdit.types';
import type { SleepNights } from '@/trips/facts/sleepNights';

import { placeSheetTexts } from './placeSheetTexts';

interface Props {
  nights: SleepNights;
  scope: StayScope;
  onChange: (scope: StayScope) => void;
}

/** For which nights of a stay a change is meant. */
export function NightsChoice({ nights, scope, onChange }: Props) {
  const t = useTexts(placeSheetTexts);
  const { nightFrom: from, nightTo: to, currentNight: n } = nights;
  const titles: Record<StayScope, string> = {
    stay: t('place_sheet.nights_all', { from, to, count: to - from + 1 }),
    night: t('place_sheet.night_only', { n }),
  };
  return (
    <View style={styles.choice}>
      <Text size="small" weight="medium" color="textSecondary">
        {t('place_sheet.nights_label')}
      </Text>
      <View role="radiogroup" aria-label={t('place_sheet.nights_label')} style={styles.chips}>
        {(['stay', 'night'] as const).map((one) => (
          <Chip
            key={one}
            role="radio"
            title={titles[one]}
            selected={one === scope}
            onPress={() => onChange(one)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  choice: { gap: space.s },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
