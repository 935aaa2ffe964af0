/*
 * Shows the address of a stop, either as a plain fact or, when `onPress` is given, as a
 * link-coloured button. The button's label adds what a press does to the address, as the visible
 * text doesn't say it.
 */
import { Pressable, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripStop } from '@/records/trip';

import { stopCardTexts } from './stopCardTexts';
import { StopFact } from './StopFacts';

/** Where a stop is. A press may show it on the map. */
export function StopAddress({ stop, onPress }: { stop: TripStop; onPress?: () => void }) {
  const t = useTexts(stopCardTexts);
  // With `||` an empty address also gives way to the place name. If both are missing, the whole
  // line is left out.
  const where = stop.formatted_address || stop.place_name;
  if (!where) return null;
  if (!onPress) return <StopFact icon="pin" text={where} />;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${where}. ${t('stop_card.show_on_map', { name: stop.name ?? '' })}`}
      onPress={onPress}
      style={styles.where}
    >
      <Icon name="pin" size={15} color="link" />
      <Text size="small" weight="medium" color="link" style={styles.text}>
        {where}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  where: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    maxWidth: '100%',
    minHeight: touch,
    marginBottom: -space.s,
  },
  text: { flexShrink: 1 },
});
