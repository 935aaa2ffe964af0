import { StyleSheet, View } from 'react-native';

import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';

/** Clear of the field in which one writes to the assistant. */
const LOWEST = 76;

type Props = { title: string; label: string; onPress: () => void };

/** For developers: a sheet of suggestions comes at once, whether or not it is due. */
export function SuggestNowButton(button: Props) {
  const bottom = useTabClearance(LOWEST);
  return (
    <View style={[styles.place, { bottom }]}>
      <Button small kind="secondary" {...button} />
    </View>
  );
}

const styles = StyleSheet.create({ place: { position: 'absolute', end: space.s } });
