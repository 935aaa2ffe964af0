import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { NavigateButton } from '@/maps/handOff/NavigateButton';
import { copyTexts } from '@/sharing/copyTexts';

import type { HelpLinks } from '../commands/command.types';
import { emergencyTexts } from '../pages/emergencyTexts';
import { SaveTripButton } from './SaveTripButton';

/** Below an answer: the way to the place that helps, and the pages where one can go on. */
export function HelpButtons({ card, trip, save, place }: HelpLinks) {
  const t = useTexts(emergencyTexts, copyTexts);
  const pages = [
    { href: card, icon: 'shield', title: t('emergency.card') },
    { href: trip, icon: 'map', title: t('my_trips.view_trip') },
  ] as const;
  const shown = pages.flatMap(({ href, ...page }) => (href ? [{ href, ...page }] : []));
  if (!shown.length && !place) return null;
  return (
    <View style={styles.buttons}>
      {!!place && <NavigateButton stop={{ name: place }} isAlone />}
      {save && <SaveTripButton key={save.id} trip={save} />}
      {shown.map(({ href, ...page }) => (
        <Button key={href} small kind="secondary" {...page} onPress={() => pushOnce(href)} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
