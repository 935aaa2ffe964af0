import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { Drawing } from '@/platform/drawing/drawing';

import type { TurnType } from '../route/maneuvers';
import { panelLook } from './panelLook';

/** As on road signs: one comes from below. Those to the left are the same, seen in a mirror. */
const ARROWS = {
  straight: 'M12 21V4M6 10l6-6 6 6',
  slight: 'M8 21v-6c0-2 .7-3.6 2-5l6.5-6.5M10 3.5h7v7',
  turn: 'M7 21v-8a4 4 0 0 1 4-4h9M14.5 3.5L20 9l-5.5 5.5',
  sharp: 'M6 21V6a2.5 2.5 0 0 1 4.4-1.6L18 14M11.1 12.6L18 14l.2-7',
  around: 'M7 21V9a5 5 0 0 1 10 0v8M12.5 12.5L17 17l4.5-4.5',
};

const arrowOf = (turn: TurnType): keyof typeof ARROWS => {
  if (turn === 'straight') return 'straight';
  if (turn === 'u_turn') return 'around';
  return turn.startsWith('slight') ? 'slight' : turn.startsWith('sharp') ? 'sharp' : 'turn';
};

interface Props {
  turn: TurnType;
  size: number;
}

/** The way to go. It never turns with the line of reading: left is left in every language. */
export function TurnSign({ turn, size }: Props) {
  if (turn === 'arrive' || turn === 'ferry')
    return <Icon name={turn === 'arrive' ? 'flag' : 'boat'} size={size} tint={panelLook.text} />;
  const isLeft = turn.endsWith('left') || turn === 'u_turn';
  return (
    <View style={isLeft && styles.mirrored}>
      <Drawing
        width={size}
        height={size}
        units={24}
        shapes={[{ path: ARROWS[arrowOf(turn)], stroke: panelLook.text, strokeWidth: 3 }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({ mirrored: { transform: [{ scaleX: -1 }] } });
