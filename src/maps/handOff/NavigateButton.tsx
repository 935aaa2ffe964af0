/*
 * Shows a button that leads to a stop, or nothing if the stop can't be found on a map. A press on
 * a stop with a position looks up the navigators on the phone, and either starts the only one or
 * opens a picker whose choice is remembered and started. A stop known by its words alone skips all
 * that and opens a link. Whichever way is taken, a failure to open ends in a notice.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { openLink } from '@/core/ui/links';
import { PickerModal } from '@/core/ui/PickerModal';
import type { Place } from '@/records/trip';
import { generateNavigationLink } from '@/trips/facts/navigationLink';
import { mapPositionOf } from '@/trips/facts/position';
import { isOwnPlace } from '@/trips/facts/stopKey';

import type { StopPlace } from './appNavigation';
import { navigationTexts } from './navigationTexts';
import { findNavigators, navigateToStop, type Navigator, rememberNavigator } from './navigators';

interface Props {
  stop: Place;
  trip?: StopPlace;
  /** No other place is near, and its name may be inflected as it was said. */
  isAlone?: boolean;
}

/**
 * Has the traveller guided to a stop. A map looks for one without a position by its words; those of
 * own places stay on the phone.
 */
export function NavigateButton({ stop, trip, isAlone }: Props) {
  const t = useTexts(navigationTexts);
  // Null keeps the picker closed. It is filled anew at each press, so an app installed in the
  // meantime is offered too.
  const [choice, setChoice] = useState<Awaited<ReturnType<typeof findNavigators>> | null>(null);
  const isLocated = !!mapPositionOf(stop);
  const isFindable = !isOwnPlace(stop) && !!(stop.formatted_address || stop.name);
  // Has to stay below the hooks, which React needs to run in the same order on each render.
  if (!isLocated && !isFindable) return null;

  async function start(navigator?: Navigator) {
    const isOpen = isLocated
      ? await navigateToStop(stop, navigator, trip)
      : await openLink(await generateNavigationLink(stop));
    if (!isOpen) dialog.notice(t('navigation.not_opened'));
  }
  async function choose() {
    // Navigators need a position to start from, so there is nothing to choose here.
    if (!isLocated) return start();
    const { found, last } = await findNavigators();
    // This app's own navigation is always among those found, so a single entry is that one and
    // needs no question.
    if (found.length > 1) setChoice({ found, last });
    else await start(found[0]);
  }
  const title = t('navigation.navigate');
  return (
    <View style={styles.row}>
      <Button
        small
        kind="secondary"
        icon="navigate"
        title={title}
        about={isAlone ? undefined : (stop.name ?? '')}
        onPress={() => void choose()}
      />
      <PickerModal
        visible={!!choice}
        title={t('navigation.choose_map_app')}
        options={(choice?.found ?? []).map(({ key, title }) => ({ value: key, label: t(title) }))}
        selectedValue={choice?.last}
        onSelect={(key) => {
          const navigator = choice?.found.find((one) => one.key === key);
          if (!navigator) return;
          // Not waited for: saving handles its own failure, and the way there shouldn't hang on
          // it.
          void rememberNavigator(navigator);
          void start(navigator);
        }}
        onClose={() => setChoice(null)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row' } });
