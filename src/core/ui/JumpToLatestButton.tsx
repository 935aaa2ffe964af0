import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { useTexts } from '../texts/useTexts';
import { IconButton } from './IconButton';
import { radius } from './scale';
import { uiTexts } from './uiTexts';
import { useColors } from './useColors';
import { useReduceMotion } from './useReduceMotion';

type Props = {
  visible: boolean;
  onPress: () => void;
  /** Above the foot of the view that holds it. */
  bottom: number;
  /** Something arrived that wasn't seen yet. */
  hasUnseen?: boolean;
  testID?: string;
};

/** Floats over a conversation and leads back to its end. */
export function JumpToLatestButton({
  visible,
  onPress,
  bottom,
  hasUnseen = false,
  testID = 'jump-to-latest',
}: Props) {
  const { colors } = useColors();
  const t = useTexts(uiTexts);
  const still = useReduceMotion();
  const [isMounted, setMounted] = useState(visible);
  const [shown] = useState(() => new Animated.Value(visible ? 1 : 0));
  if (visible && !isMounted) setMounted(true);
  useEffect(() => {
    const fade = Animated.timing(shown, {
      toValue: visible ? 1 : 0,
      duration: still ? 0 : 150,
      useNativeDriver: true,
    });
    fade.start(({ finished }) => finished && !visible && setMounted(false));
    return () => fade.stop();
  }, [shown, still, visible]);
  if (!isMounted) return null;
  return (
    <Animated.View style={[styles.row, { bottom, opacity: shown }]} pointerEvents="box-none">
      <View pointerEvents={visible ? 'auto' : 'none'}>
        <IconButton
          icon="arrow-down"
          label={t('common.jump_to_latest')}
          kind="floating"
          size={20}
          onPress={onPress}
          testID={testID}
        />
        {hasUnseen && (
          <View
            pointerEvents="none"
            testID={`${testID}-unseen`}
            style={[
              styles.dot,
              { backgroundColor: colors.primary, borderColor: colors.cardBackground },
            ]}
          />
        )}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', start: 0, end: 0, alignItems: 'center' },
  dot: {
    position: 'absolute',
    top: 2,
    end: 2,
    width: 12,
    height: 12,
    borderRadius: radius.round,
    borderWidth: 2,
  },
});
