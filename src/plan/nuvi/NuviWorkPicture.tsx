import { View } from 'react-native';

import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { Drawing } from '@/platform/drawing';

import type { NuviActivity } from './activity';
import { nuviLoops } from './nuviFrames';
import { useTick } from './useTick';

type Props = { activity: NuviActivity; size?: number; still?: boolean };

/** The assistant at work. */
export function NuviWorkPicture({ activity, size = 84, still = false }: Props) {
  const moving = !useReduceMotion() && !still;
  const { frames, sequence, ms } = nuviLoops[activity];
  const tick = useTick(ms, moving);
  const frame = moving ? sequence[tick % sequence.length] : 0;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants">
      <Drawing width={size} height={size} units={100} shapes={frames[frame]} />
    </View>
  );
}
