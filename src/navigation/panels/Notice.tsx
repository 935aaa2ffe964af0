import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';

import { panelLook } from './panelLook';
import { PanelText } from './PanelText';

interface Props {
  ground: string;
  /** Without one, something is under way. */
  icon?: IconName;
  title: string;
  text?: string | null;
  /** Known by now: it stays, but leaves room for the map. */
  small?: boolean;
  /** At its end. */
  children?: ReactNode;
}

/** One thing to know on the way: as short as a glance. */
export const Notice = ({ ground, icon, title, text, small = false, children }: Props) => (
  <View
    accessible
    accessibilityRole="alert"
    aria-live="polite"
    style={[styles.notice, small && styles.small, { backgroundColor: ground }]}
  >
    {icon ? (
      <Icon name={icon} size={small ? 18 : 24} tint={panelLook.text} />
    ) : (
      <ActivityIndicator color={panelLook.text} />
    )}
    <View style={small ? styles.fewWords : styles.words}>
      <PanelText size={small ? 'small' : 'body'} weight={small ? 'medium' : 'bold'}>
        {title}
      </PanelText>
      {!!text && !small && <PanelText size="small">{text}</PanelText>}
    </View>
    {children}
  </View>
);

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    marginTop: space.s,
    marginHorizontal: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    pointerEvents: 'none',
  },
  small: {
    alignSelf: 'flex-start',
    gap: space.s,
    paddingVertical: space.s,
    paddingHorizontal: space.m,
  },
  words: { flex: 1 },
  fewWords: { flexShrink: 1 },
});
