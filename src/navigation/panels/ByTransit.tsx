/*
 * Offers to hand the way to the destination over to a transit navigator, and explains for a while
 * why. The button stays, while the notice below it goes once a timer has run out. Both begin anew
 * when the component is mounted again.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { space } from '@/core/ui/scale';
import { leadByTransit } from '@/maps/handOff/navigators';
import { navigationTexts } from '@/maps/handOff/navigationTexts';
import { clock } from '@/platform/clock/clock';
import type { Position } from '@/trips/facts/position';

import { guidanceTexts } from './guidanceTexts';
import { Notice } from './Notice';
import { panelLook } from './panelLook';

const NEWS_MS = 12_000;

/** Why the way takes longer than the plan of the day has it, and who leads as the plan goes. */
export function ByTransit({ to }: { to: Position }) {
  const t = useTexts(guidanceTexts, navigationTexts);
  const [isKnown, setKnown] = useState(false);
  // With no dependencies the time runs once for each mount, and a new destination does not restart
  // it. What clock.after returns becomes the effect's cleanup.
  useEffect(() => clock.after(NEWS_MS, () => setKnown(true)), []);
  async function lead() {
    // A falsy answer means that nothing was opened, and the traveller is told so.
    if (!(await leadByTransit(to))) dialog.notice(t('navigation.not_opened'));
  }
  return (
    <>
      <View style={styles.row}>
        <Button
          small
          icon="bus"
          fill={panelLook.search}
          title={t('navigation.go_by_transit')}
          onPress={() => void lead()}
        />
      </View>
      {!isKnown && (
        <Notice
          ground={panelLook.search}
          icon="bus"
          title={t('navigation.by_transit')}
          text={t('navigation.by_transit_hint')}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginTop: space.s, marginHorizontal: space.m },
});
