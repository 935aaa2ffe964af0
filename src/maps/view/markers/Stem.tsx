import { StyleSheet, View } from 'react-native';

/** Whether a marker is so far from its place that a line has to lead there. */
export const isAside = ([right, down]: [right: number, down: number]): boolean =>
  Math.hypot(right, down) > 8;

/** From the place itself to its marker, which had to step aside. */
export const Stem = ({ right, down, color }: { right: number; down: number; color: string }) => (
  <View style={styles.place}>
    <View
      style={[
        styles.stem,
        {
          backgroundColor: color,
          width: Math.hypot(right, down),
          transform: [
            { translateX: right / 2 },
            { translateY: down / 2 },
            { rotate: `${Math.atan2(down, right)}rad` },
          ],
        },
      ]}
    />
    <View style={[styles.dot, { backgroundColor: color }]} />
  </View>
);

const styles = StyleSheet.create({
  place: { width: 8, height: 8, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4, borderWidth: 1.5, borderColor: '#FFFFFF' },
  stem: { position: 'absolute', height: 2 },
});
