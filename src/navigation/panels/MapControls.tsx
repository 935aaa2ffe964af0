import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';

import { mapControlTexts } from './mapControlTexts';
import { PanelButton } from './PanelButton';
import { BUTTON_SIZE } from './panelLook';

/** What so many buttons above each other take, with the map around them. */
const heightOf = (buttons: number) => buttons * (BUTTON_SIZE + space.s) + space.l;

interface Props {
  /** The height between the panels. Where it is short, two fingers zoom, and the compass is missed least. */
  room: number;
  compass: ReactNode;
  isFollowing: boolean;
  onZoom: (steps: number) => void;
  onRecenter: () => void;
  /** Below the compass. */
  children: ReactNode;
}

export function MapControls({ room, compass, isFollowing, onZoom, onRecenter, children }: Props) {
  const t = useTexts(mapControlTexts);
  return (
    <View style={styles.column}>
      {room >= heightOf(5) && compass}
      {children}
      {room >= heightOf(4) && (
        <>
          <PanelButton icon="add" label={t('navigation.zoom_in')} onPress={() => onZoom(1)} />
          <PanelButton icon="remove" label={t('navigation.zoom_out')} onPress={() => onZoom(-1)} />
        </>
      )}
      <PanelButton
        icon="navigate"
        label={t('navigation.recenter')}
        marked={!isFollowing}
        onPress={onRecenter}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignSelf: 'flex-end', alignItems: 'center', gap: space.s, pointerEvents: 'box-none' },
});
