/*
 * Lets the user pick one place and add it to a day of the draft. A pick in the search field
 * becomes the chosen place, and from it and the day's stops each render works out the slot for the
 * new stop. Submitting first measures how far the place lies from the day's stops and asks back
 * when that is too far, then hands the stop and the slot to onAdd and closes the form. A failure
 * stays in the form as a message, or becomes a dialog if the form has gone by then.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { failureOf } from '@/core/client/failure';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { FieldPlace, PickedPlace } from '@/maps/places/place.types';
import { PlaceField } from '@/maps/places/PlaceField';
import { FAR_FROM_STOPS_KM, formatNearDistance, nearestStop } from '@/maps/legs/nearness';
import { lockMessage } from '@/plan/postPlan/postPlanLines';
import { postPlanTexts } from '@/plan/postPlan/postPlanTexts';
import { positionOf } from '@/trips/facts/position';
import { bestInsertIndex, insertionStopsForDraft } from '@/trips/order/stopInsertion';
import { formatDay } from '@/trips/words/formatDay';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import type { DraftEdits } from '../draft/draftDay.types';
import { dayTitle } from '../draft/draftDays';
import { addStopTexts } from './addStopTexts';
import type { AddStopTarget } from './itineraryPreview.types';
import { newStopOf } from './newStop';

type Props = {
  target: AddStopTarget;
  region?: string | null;
  onAdd: DraftEdits['addStop'];
  onClose: () => void;
};

export function AddStopForm({ target: { day, notice }, region, onAdd, onClose }: Props) {
  const t = useTexts(addStopTexts, commonTexts, postPlanTexts, tripTimingTexts);
  const number = formatDay(useLocale(), day.day);
  // What the field shows, kept apart from the chosen place: typing on after a pick changes this
  // text but not the place that will be added.
  const [entry, setEntry] = useState<FieldPlace>({ text: '' });
  // It stays while the traveller looks on.
  const [place, setPlace] = useState<PickedPlace | null>(null);
  const [adding, setAdding] = useState(false);
  const [failure, setFailure] = useState('');
  // A ref and not state, because add() reads it after its await, when state caught by the closure
  // could be out of date.
  const isShown = useRef(false);
  useEffect(() => {
    // Set here and not as the initial value, so that it is true again when React cleans the effect
    // up and reruns it on mounting, as strict mode does.
    isShown.current = true;
    return () => void (isShown.current = false);
  }, []);
  // The first stop that has a position; undefined when none has one.
  const near = day.stops.map(positionOf).find((one) => one);
  // Counts from zero, while the line below the field shows it plus one: 2 reads as position 3. It
  // is worked out before a pick too, with place still null.
  const at = bestInsertIndex(insertionStopsForDraft(day.stops), place);

  async function add(chosen: PickedPlace): Promise<void> {
    setAdding(true);
    setFailure('');
    try {
      // A rejection skips onClose, so the form stays open with the pick intact for another try.
      await onAdd(day, newStopOf(chosen, region), at);
      onClose();
    } catch (error) {
      // The message about a lock goes first, and the general failure text is read only when there
      // is none. If that is empty as well, the form shows its default text.
      const message = lockMessage(error, t) ?? failureOf(error).message;
      // The sheet may have been swiped away meanwhile.
      if (isShown.current) setFailure(message || t('add_stop.error_failed'));
      else dialog.notice(t('add_stop.error_failed'), message ?? undefined);
    }
    // Runs after success and failure alike, since the catch does not throw again. Without it the
    // buttons and the field would stay blocked after a failure.
    setAdding(false);
  }

  function addOrAsk(chosen: PickedPlace): void {
    const point = positionOf(chosen);
    const nearest = point && nearestStop(point, day.stops);
    // No question is asked when the place has no position, when there is no stop to measure
    // against, or when the distance is exactly the limit.
    if (!nearest || nearest.distanceKm <= FAR_FROM_STOPS_KM) return void add(chosen);
    // Only the text is rounded, the test above uses the exact distance: 80.6 is passed on as 81.
    const distance = formatNearDistance(Math.round(nearest.distanceKm));
    dialog.ask({
      title: t('add_stop.far_title', { name: chosen.text }),
      message: t('add_stop.far', { distance }),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('add_stop.title'), onPress: () => void add(chosen) },
      ],
    });
  }

  return (
    <View style={styles.form}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        {!!notice && <Banner icon="water" text={notice} testID="add-stop-notice" />}
        <Text size="small" color="textSecondary" numberOfLines={1}>
          <Text size="small" weight="bold" color="primary">
            {number}
          </Text>
          {dayTitle(day) && ` · ${dayTitle(day)}`}
        </Text>
        <PlaceField
          label={t('add_stop.search_label')}
          placeholder={t('add_stop.placeholder')}
          value={entry}
          onChange={(written) => {
            setEntry(written);
            // Plain typing has no placeId and ends here, so an earlier pick and an error on show
            // both stay until the next pick.
            if (!written.placeId) return;
            setPlace(written);
            setFailure('');
          }}
          types="all"
          near={near}
          disabled={adding}
        />
        {place && <ChosenPlace place={place} />}
        <Text size="small" color="textSecondary" aria-live="polite">
          {t('add_stop.position_info', { position: at + 1 })}
        </Text>
        {!!failure && <ErrorNotice text={failure} />}
      </ScrollView>
      <View style={styles.foot}>
        <View style={styles.cancel}>
          <Button
            wide
            kind="secondary"
            title={t('common.cancel')}
            disabled={adding}
            onPress={onClose}
          />
        </View>
        <View style={styles.submit}>
          <Button
            wide
            title={t('add_stop.title')}
            busy={adding}
            disabled={!place}
            onPress={() => place && addOrAsk(place)}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * The block is one accessible element, so a screen reader takes the name and the second line
 * together.
 */
function ChosenPlace({ place: { text, secondaryText } }: { place: PickedPlace }) {
  const { colors } = useColors();
  return (
    <View accessible style={[styles.place, { backgroundColor: colors.primaryLight }]}>
      <Icon name="pin" color="primary" />
      <View style={styles.words}>
        <Text weight="medium">{text}</Text>
        {!!secondaryText && (
          <Text tinted size="small" color="textSecondary">
            {secondaryText}
          </Text>
        )}
      </View>
    </View>
  );
}

/**
 * The form can shrink to the height it is given, so the content scrolls while the buttons stay
 * below it. With flex 1 and 2, submit gets two thirds of the width that padding and gap leave.
 */
const styles = StyleSheet.create({
  form: { flexShrink: 1 },
  content: { gap: space.l, minHeight: 320, paddingHorizontal: space.xl, paddingVertical: space.s },
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
  },
  words: { flex: 1 },
  foot: { flexDirection: 'row', gap: space.m, paddingHorizontal: space.xl, paddingTop: space.s },
  cancel: { flex: 1 },
  submit: { flex: 2 },
});
