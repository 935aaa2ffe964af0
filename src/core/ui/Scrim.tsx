import { StyleSheet, View, type ViewStyle } from 'react-native';

const fade =
  'linear-gradient(to bottom, rgba(6, 18, 28, 0), rgba(6, 18, 28, 0.45) 45%, rgba(6, 18, 28, 0.78))';

/**
 * Darkens the foot of a picture softly, so that white words on it can be read. On a low picture the
 * words reach further up: there it begins at the top.
 */
export const Scrim = ({ low = false }: { low?: boolean }) => (
  <View aria-hidden style={[styles.scrim, low && { top: 0 }]} />
);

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
