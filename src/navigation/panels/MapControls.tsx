import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';

import { mapControlTexts } from './mapControlTexts';
import { PanelButton } from './PanelButton';

interface Props {
  isFollowing: boolean;
  onZoom: (steps: number) => void;
  onRecenter: () => void;
  /** Above them. */
  children: ReactNode;
}

export function MapControls({ isFollowing, onZoom, onRecenter, children }: Props) {
  const t = useTexts(mapControlTexts);
  return (
    <View style={styles.column}>
      {children}
      <PanelButton icon="add" label={t('navigation.zoom_in')} onPress={() => onZoom(1)} />
      <PanelButton icon="remove" label={t('navigation.zoom_out')} onPress={() => onZoom(-1)} />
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
