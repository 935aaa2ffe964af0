import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { offlineTexts } from '@/companion/offline/offlineTexts';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useColors } from '@/core/ui/useColors';
import type { TripListItem } from '@/records/trip';

import { cardTexts } from '../card/cardTexts';
import { useTripFacts } from '../card/useTripFacts';
import { type TripAction, type TripActionHost, tripActions } from './tripActions';

const GROUPS = [
  { key: 'trip', label: 'my_trips.sheet_group_trip' },
  { key: 'share', label: 'my_trips.sheet_group_share' },
  { key: 'private', label: 'my_trips.sheet_group_private' },
  { key: 'end', label: null },
] as const;

type Props = {
  trip: TripListItem;
  visible: boolean;
  onClose: () => void;
  host: TripActionHost;
};

export function TripActionsSheet({ trip, visible, onClose, host }: Props) {
  const t = useTexts(cardTexts, offlineTexts);
  const { range, days, travelers } = useTripFacts(trip);
  const afterSheet = useAfterSheet();
  const choose = (action: TripAction) => {
    onClose();
    afterSheet(() => action.run(trip, host));
  };
  return (
    <BottomSheet visible={visible} onClose={onClose} title={trip.name ?? ''}>
      <Text size="small" color="textSecondary">
        {[range, days, travelers].filter(Boolean).join(' · ')}
      </Text>
      {GROUPS.map(({ key, label }) => {
        const own = tripActions.filter(({ group }) => group === key);
        if (!own.length) return null;
        return (
          <View key={key} style={styles.group}>
            {label && (
              <Text size="caption" weight="bold" color="textSecondary" heading style={styles.label}>
                {t(label)}
              </Text>
            )}
            {own.map((action) => (
              <ActionRow
                key={action.key}
                action={action}
                label={t(action.label(trip))}
                busy={!!action.isBusy?.(host)}
                onPress={() => choose(action)}
              />
            ))}
          </View>
        );
      })}
    </BottomSheet>
  );
}

type RowProps = { action: TripAction; label: string; busy: boolean; onPress: () => void };

function ActionRow({ action, label, busy, onPress }: RowProps) {
  const { colors } = useColors();
  const ink = action.isDanger ? 'errorText' : 'text';
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: pressed ? colors.primaryLight : colors.backgroundTertiary },
      ]}
    >
      {busy ? <ActivityIndicator /> : <Icon name={action.icon} size={22} color={ink} />}
      <Text weight="medium" color={ink} numberOfLines={1}>
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  group: { marginTop: space.l, gap: space.s },
  label: { textTransform: 'uppercase', letterSpacing: 0.5 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 52,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
  },
});
