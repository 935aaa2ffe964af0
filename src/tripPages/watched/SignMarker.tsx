/*
 * Draws the round marker of a sign on the map and settles its colour. signColor stands apart from
 * the component because SignsOnMap gives the name at the foot the same colour as the marker it
 * belongs to. Three facts make up the look: a call for help, a sign that all is well, and being
 * the newest.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { getMarkerColor, MARKER_NUMBER_COLOR } from '@/maps/view/getMarkerColor';
import type { Sign } from '@/safety/watch/newestSign';

interface Look extends Pick<Sign, 'isSos' | 'isFine'> {
  isNewest: boolean;
}

const FINE = getMarkerColor(0, 2);
const OTHER = getMarkerColor(1, 3);
const SOS = '#DC2626';

/**
 * A call for help wins over the rest, however old it is. A sign that all is well has its own
 * colour only while it is the newest: once another follows, it looks like any earlier one.
 */
export function signColor({ isSos, isFine, isNewest }: Look): string {
  if (isSos) return SOS;
  return isFine && isNewest ? FINE : OTHER;
}

/** Where somebody was heard of, with the number of the day. */
export function SignMarker({ number, ...look }: Look & { number: number }) {
  // An SOS marker shows a warning icon in place of its number, so the day is then told only by
  // what surrounds the marker.
  const { isSos, isNewest } = look;
  const backgroundColor = signColor(look);
  return (
    <View style={styles.frame}>
      {isNewest && <View style={[styles.halo, { backgroundColor }]} />}
      <View style={[styles.disc, isSos && styles.sos, { backgroundColor }]}>
        {isSos ? (
          <Icon name="warning" size={16} tint={MARKER_NUMBER_COLOR} />
        ) : (
          <Text allowFontScaling={false} style={styles.number}>
            {number}
          </Text>
        )}
      </View>
    </View>
  );
}

/**
 * A radius of half the size makes a circle: 24 gives 12.
 */
const round = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });

/**
 * The frame is as large as the halo, so a marker keeps its size and its centre when it gains or
 * loses one. The disc grows from 24 to 30 for a call for help, as the sos style comes after disc
 * in the list and overrides it.
 */
const styles = StyleSheet.create({
  frame: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  halo: { position: 'absolute', ...round(40), opacity: 0.3 },
  disc: {
    ...round(24),
    borderWidth: 2,
    borderColor: '#FFFFFF',
    alignItems: 'center',
    justifyContent: 'center',
    boxShadow: '0px 2px 5px rgba(0, 0, 0, 0.3)',
  },
  sos: round(30),
  number: { color: MARKER_NUMBER_COLOR, fontSize: 11, fontWeight: '700' },
});
