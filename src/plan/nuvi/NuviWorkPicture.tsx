/*
 * Plays the loop of drawings that belongs to an activity, and pins a check mark to its corner once
 * the work is done. A tick that counts up while the picture moves picks a place in the loop's
 * sequence, which names the frame to draw. All of it is hidden from screen readers, so the words
 * beside it have to tell the state.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { Drawing } from '@/platform/drawing/drawing';

import type { NuviActivity } from './activity';
import { nuviLoops } from './nuviFrames';
import { useTick } from './useTick';

type Props = {
  activity: NuviActivity;
  size?: number;
  still?: boolean;
  /** The work is over, and has a result: a check mark says so. */
  done?: boolean;
};

/** The assistant at work. */
export function NuviWorkPicture({ activity, size = 84, still = false, done = false }: Props) {
  const moving = !useReduceMotion() && !still && !done;
  const { frames, sequence, ms } = nuviLoops[activity];
  const tick = useTick(ms, moving);
  // At rest this is frame 0, wherever the tick stopped. In the sequence `[0, 1, 0, 2]`, tick 7
  // falls on place 3 and so on frame 2.
  const frame = moving ? sequence[tick % sequence.length] : 0;
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants">
      <Drawing width={size} height={size} units={100} shapes={frames[frame]} />
      {done && <DoneBadge pictureSize={size} />}
    </View>
  );
}

function DoneBadge({ pictureSize }: { pictureSize: number }) {
  const { colors } = useColors();
  // A quarter of the picture but at least 16: 84 gives 21, and 60 gives 16 instead of 15.
  const size = Math.max(16, Math.round(pictureSize / 4));
  // A small picture has no corner to spare: there it stands half outside, clear of the face.
  const inset = pictureSize < 2 * size ? -size / 3 : 2;
  const look = { backgroundColor: colors.primary, borderColor: colors.cardBackground };
  return (
    <View style={[styles.badge, look, { width: size, height: size, bottom: inset, end: inset }]}>
      <Icon name="check" size={Math.round(size * 0.62)} strokeWidth={3} color="buttonText" />
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: radius.round,
  },
});
