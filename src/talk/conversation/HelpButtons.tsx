import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { NavigateButton } from '@/maps/handOff/NavigateButton';
import { copyTexts } from '@/sharing/copyTexts';

import type { HelpLinks } from '../commands/command.types';
import { SaveTripButton } from './SaveTripButton';

const CallButtons = lateView(() => import('./CallButtons').then((file) => file.CallButtons));

/** Below an answer: whom to call, the way to the place that helps, and the page where one can go on. */
export function HelpButtons({ call, trip, save, place }: HelpLinks) {
  const t = useTexts(copyTexts);
  return (
    <>
      {call && <CallButtons countries={call} />}
      {(!!place || !!trip) && (
        <View style={styles.buttons}>
          {!!place && <NavigateButton stop={{ name: place }} isAlone />}
          {save && <SaveTripButton key={save.id} trip={save} />}
          {!!trip && (
            <Button
              small
              kind="secondary"
              icon="map"
              title={t('my_trips.view_trip')}
              onPress={() => pushOnce(trip)}
            />
          )}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
