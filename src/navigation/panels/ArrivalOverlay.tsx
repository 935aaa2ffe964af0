/*
 * Covers its parent with a dark shade and a card that says the traveller has arrived, names the
 * destination and offers a button to leave. It keeps no state: whoever renders it decides when it
 * appears, and has to take it away after onExit.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { instructionTexts } from '../route/instructionTexts';
import { guidanceTexts } from './guidanceTexts';

interface Props {
  destinationName: string;
  onExit: () => void;
}

/**
 * The polite live region lets a screen reader tell of the arrival without cutting off what it is
 * saying.
 */
export function ArrivalOverlay({ destinationName, onExit }: Props) {
  const t = useTexts(instructionTexts, guidanceTexts);
  const { colors } = useColors();
  return (
    <View style={styles.shade}>
      <View aria-live="polite" style={[styles.card, { backgroundColor: colors.cardBackground }]}>
        <View style={[styles.mark, { backgroundColor: colors.successBackground }]}>
          <Icon name="flag" size={40} color="priceLowest" />
        </View>
        <Text size="large" weight="bold" align="center" heading>
          {t('navigation.arrived')}
        </Text>
        <Text color="textSecondary" align="center" style={styles.name}>
          {destinationName}
        </Text>
        <Button wide title={t('navigation.exit')} onPress={onExit} />
      </View>
    </View>
  );
}

/**
 * The shade fills the parent, not necessarily the screen, so where it is mounted decides what it
 * covers. The card takes the width left inside the padding, up to 360.
 */
const styles = StyleSheet.create({
  shade: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.xl,
    backgroundColor: 'rgba(0, 0, 0, 0.7)',
  },
  card: {
    width: '100%',
    maxWidth: 360,
    alignItems: 'center',
    gap: space.s,
    padding: space.xl,
    borderRadius: radius.xl,
  },
  mark: {
    padding: space.l,
    marginBottom: space.s,
    borderRadius: radius.round,
  },
  name: { marginBottom: space.l },
});
