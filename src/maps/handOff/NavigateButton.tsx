import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { PickerModal } from '@/core/ui/PickerModal';
import type { Place } from '@/records/trip';
import { positionOf } from '@/trips/facts/position';

import { navigationTexts } from './navigationTexts';
import { findNavigators, navigateToStop, type Navigator, rememberNavigator } from './navigators';

/** Has the traveller guided to a stop. Absent for one that nobody has located. */
export function NavigateButton({ stop }: { stop: Place }) {
  const t = useTexts(navigationTexts, commonTexts);
  const [choice, setChoice] = useState<Awaited<ReturnType<typeof findNavigators>> | null>(null);
  if (!positionOf(stop)) return null;

  async function start(navigator?: Navigator) {
    if (!(await navigateToStop(stop, navigator))) dialog.notice(t('navigation.not_opened'));
  }
  async function choose() {
    const { found, last } = await findNavigators();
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
        label={t('common.labelled', { label: title, text: stop.name ?? '' })}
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
          void rememberNavigator(navigator);
          void start(navigator);
        }}
        onClose={() => setChoice(null)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row' } });
