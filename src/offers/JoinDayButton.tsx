/*
 * Lets a traveller put an offered place on a day of a trip and take it off again. Whether the
 * place is already on a day is worked out from the props on each render, so the component keeps no
 * record of it and switches between its two looks when those props change. Its own state covers
 * just the open picker and a running change. With a single day a press joins at once, with several
 * the picker asks first.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { PickerModal } from '@/core/ui/PickerModal';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripStop } from '@/records/trip';
import { formatDay } from '@/trips/words/formatDay';

import {
  type DaysToJoin,
  dayWith,
  joinDay,
  joinedStop,
  type JoiningPlace,
  leaveDay,
} from './joinDays';
import { joinTexts } from './joinTexts';

type Props = { place: JoiningPlace; to: DaysToJoin };

/** Makes an offer a stop of the traveller's trip. */
export function JoinDayButton({ place, to }: Props) {
  const t = useTexts(joinTexts, commonTexts);
  const locale = useLocale();
  const [isChoosing, setChoosing] = useState(false);
  // Shared by joining and leaving, since only one of the two buttons is on screen at a time.
  const [isJoining, setJoining] = useState(false);
  const { days } = to;
  const joined = dayWith(to, place);
  // Null for several days and also for none, so both the wording of the button and what a press
  // does hang on this one value.
  const only = days.length === 1 ? days[0] : null;
  const title = only ? t('join.add_to_day', { number: only.number }) : t('join.add_to_trip');

  async function join({ day }: DaysToJoin['days'][number]): Promise<void> {
    setJoining(true);
    await joinDay(to, day, place);
    setJoining(false);
  }
  // The day can be known while no stop is found on it. The tick is then shown without the cross,
  // as there is nothing to hand to leaveDay.
  const stop = joined && joinedStop(joined.day, place);
  async function leave({ day }: DaysToJoin['days'][number], added: TripStop): Promise<void> {
    setJoining(true);
    await leaveDay(to, day, added);
    setJoining(false);
  }
  // The tick is a polite live region, so a screen reader can tell of the change without cutting
  // off what it is saying.
  if (joined)
    return (
      <View style={styles.joined}>
        <View style={styles.words} aria-live="polite">
          <Icon name="check" size={18} color="priceLowest" />
          <Text size="small" weight="medium" color="priceLowest">
            {t('join.is_on_day', { number: joined.number })}
          </Text>
        </View>
        {stop && (
          <IconButton
            icon="close"
            size={18}
            color="textSecondary"
            label={t('common.labelled', {
              label: t('join.remove_from_day', { number: joined.number }),
              text: place.name,
            })}
            busy={isJoining}
            onPress={() => void leave(joined, stop)}
          />
        )}
      </View>
    );
  // The picker deals in strings, so a day's id is written out for its option and compared in the
  // same form when one is chosen. The options come from the same days, which is why the lookup
  // finds its entry. A day without a name is labelled by its number alone, with no dot after it.
  return (
    <>
      <Button
        small
        wide
        kind="secondary"
        icon="add"
        title={title}
        about={place.name}
        busy={isJoining}
        onPress={() => (only ? void join(only) : setChoosing(true))}
      />
      {!only && (
        <PickerModal
          visible={isChoosing}
          title={t('join.which_day')}
          text={place.name}
          options={days.map(({ day, number }) => ({
            value: String(day.id),
            label: [formatDay(locale, number), day.name].filter(Boolean).join(' · '),
          }))}
          onSelect={(id) => void join(days.find(({ day }) => String(day.id) === id)!)}
          onClose={() => setChoosing(false)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  joined: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 40,
  },
  words: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
