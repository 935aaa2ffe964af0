import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { NavigateButton } from '@/maps/handOff/NavigateButton';

import type { HelpLinks } from '../commands/command.types';
import { emergencyTexts } from '../pages/emergencyTexts';

/** Below the numbers to call: the way to the place that helps, and what is known of the trip's safety. */
export function HelpButtons({ card, place }: HelpLinks) {
  const t = useTexts(emergencyTexts);
  if (!card && !place) return null;
  return (
    <View style={styles.buttons}>
      {!!place && <NavigateButton stop={{ name: place }} isAlone />}
      {!!card && (
        <Button
          small
          kind="secondary"
          icon="shield"
          title={t('emergency.card')}
          onPress={() => pushOnce(card)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
