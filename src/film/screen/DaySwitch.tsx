import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { useTutorialTarget } from '@/core/tutorials/tutorialTargets';
import { Icon } from '@/core/ui/Icon';
import { PickerModal } from '@/core/ui/PickerModal';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { filmTexts } from '../story/filmTexts';
import type { ShownFilm } from './film.types';

const WHOLE_TRIP = 'trip';

/** How far the film is. Pressed, it plays another day or the whole trip. */
export function DaySwitch({ film: shown }: { film: ShownFilm }) {
  const { player, days, playsDays, dayId, choose } = shown;
  const t = useTexts(filmTexts, commonTexts);
  const { colors } = useColors();
  const { film, stop } = useStore(player);
  const [isOpen, setOpen] = useState(false);
  const target = useTutorialTarget('filmDay');
  const total = film.stops.length;
  const reached = total < 2 ? total : Math.max(stop + 1, 0);
  const number = days.findIndex(({ id }) => id === dayId) + 1;
  const scope = number ? t('trip.day_count', { current: number }) : t('trip.animation_overview');
  const look = [styles.switch, { backgroundColor: colors.cardBackground }];
  const count = (
    <Text size="small" color="textSecondary" numberOfLines={1} testID="film-count">
      {`${reached} / ${total}`}
    </Text>
  );
  if (!playsDays) return <View style={look}>{count}</View>;
  return (
    <>
      <Pressable
        ref={target}
        accessibilityRole="button"
        accessibilityLabel={`${t('trip.animation_switch_day')}, ${scope}, ${t('trip.animation_stops_reached', { reached, total })}`}
        onPress={() => setOpen(true)}
        style={look}
      >
        <View style={styles.scope}>
          <Text size="small" weight="bold" numberOfLines={1}>
            {scope}
          </Text>
          <Icon name="chevron-down" size={16} />
        </View>
        {count}
      </Pressable>
      <PickerModal
        visible={isOpen}
        title={t('trip.animation_switch_day')}
        options={[
          { value: WHOLE_TRIP, label: t('trip.animation_overview') },
          ...days.map(({ id, name }, i) => ({
            value: `${id}`,
            label: [t('trip.day_count', { current: i + 1 }), name?.trim()]
              .filter(Boolean)
              .join(' · '),
          })),
        ]}
        selectedValue={dayId === null ? WHOLE_TRIP : `${dayId}`}
        onSelect={(value) => choose(value === WHOLE_TRIP ? null : Number(value))}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  switch: {
    minWidth: 104,
    flexShrink: 1,
    minHeight: touch,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
    borderRadius: radius.xl,
  },
  scope: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
