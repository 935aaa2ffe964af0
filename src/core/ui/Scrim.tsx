import { StyleSheet, View, type ViewStyle } from 'react-native';

const fade =
  'linear-gradient(to bottom, rgba(6, 18, 28, 0), rgba(6, 18, 28, 0.3) 45%, rgba(6, 18, 28, 0.78))';

/** Darkens the foot of a picture softly, so that white words on it can be read. */
export const Scrim = () => <View aria-hidden style={styles.scrim} />;

const styles = StyleSheet.create({
  scrim: {
    position: 'absolute',
    top: '25%',
    bottom: 0,
    start: 0,
    end: 0,
    pointerEvents: 'none',
    experimental_backgroundImage: fade,
    // The browser's name for the same.
    ...({ backgroundImage: fade } as ViewStyle),
  },
});
