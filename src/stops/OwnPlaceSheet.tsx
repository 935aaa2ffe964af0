import { useState } from 'react';
import { StyleSheet, Text as SystemText, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import { useColors } from '@/core/ui/useColors';
import { stayTexts } from '@/itinerary/stayTexts';
import { nightsText } from '@/itinerary/stayView';
import { placeOnPage } from '@/maps/handOff/appNavigation';
import { NavigateButton } from '@/maps/handOff/NavigateButton';
import { formatCoordinates } from '@/maps/legs/nearness';
import { clipboard } from '@/platform/sharing/clipboard';
import type { TripStop } from '@/records/trip';
import { shareOrCopy } from '@/sharing/shareOrCopy';
import type { DayCardPage } from '@/trips/cardPage.types';
import { useIsTripSaved } from '@/trips/copies/useIsTripSaved';
import { removeStop, changeOwnPlace } from '@/trips/edits/changeStops';
import { ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';
import { openPlaceSheet, stopWithKey, usePlaceSheet } from '@/trips/edits/placeSheet';
import { positionOf } from '@/trips/facts/position';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { getPinIcon } from '@/trips/words/pinIcons';

import { PinNote } from '@/pins/views/PinNote';
import { placeSheetTexts } from './placeSheetTexts';
import { nightStayOf } from './placing';
import { plainCoordinates, shareMessage } from './sharedPlace';
import { usePlaceEdits } from './usePlaceEdits';

/** A place of the traveller's own, and what can be done with it. */
export function OwnPlaceSheet({ page }: { page: DayCardPage }) {
  const t = useTexts(placeSheetTexts);
  const { day, trip } = page;
  const sheet = usePlaceSheet(day.id);
  const stop = sheet?.kind === 'details' ? stopWithKey(day, sheet.stopKey) : null;
  const isStay = !!stop && nightStayOf(day, trip)?.stop === stop;
  const n = stop ? (day.destinations ?? []).indexOf(stop) + 1 : 0;
  const afterSheet = useAfterSheet();
  const onClose = () => openPlaceSheet(day.id, null);
  const onMove = () => {
    onClose();
    afterSheet(() => openPlaceSheet(day.id, { kind: 'locate', stopKey: stopKeyOf(stop)! }));
  };
  return (
    <BottomSheet
      visible={!!stop}
      onClose={onClose}
      title={isStay ? t('place_sheet.tonight_stay') : t('place_sheet.stop_n', { n })}
    >
      {stop && <OwnPlaceDetails page={page} stop={stop} onMove={onMove} onClose={onClose} />}
    </BottomSheet>
  );
}

interface PlaceProps {
  page: DayCardPage;
  stop: TripStop;
  onMove: () => void;
  onClose: () => void;
}

function OwnPlaceDetails({ page, stop, onMove, onClose }: PlaceProps) {
  const t = useTexts(placeSheetTexts, ownPlaceTexts, stayTexts, commonTexts);
  const { colors } = useColors();
  const { day, trip, isOwner } = page;
  const { saving, change } = usePlaceEdits(page);
  const isSaved = useIsTripSaved(page.trip?.id, page.tripType);
  const [copied, setCopied] = useState('');
  const at = positionOf(stop);
  if (!at) return null;

  const name = stop.name ?? t('own_place.unnamed_place');
  const night = nightStayOf(day, trip);
  const facts = [
    night?.stop === stop
      ? nightsText(t, { from: night.nightFrom, to: night.nightTo })
      : t('place_sheet.stop_n', { n: (day.destinations ?? []).indexOf(stop) + 1 }),
    t(isOwner ? 'place_sheet.pinned_by_you' : 'place_sheet.pinned_by_owner'),
    stop.accuracy_m != null && t('place_sheet.accuracy', { m: Math.round(stop.accuracy_m) }),
    !stop.pending_sync && isSaved && t('place_sheet.saved_offline'),
  ];
  const plain = plainCoordinates(at);
  const copy = (text: string) =>
    clipboard.write(text).then(
      () => setCopied(plain),
      () => undefined,
    );
  function remove(): void {
    dialog.ask({
      title: t('own_place.remove_title'),
      message: t('own_place.remove_message', { name }),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('place_sheet.remove_pin'),
          style: 'destructive',
          onPress: () =>
            void change('remove', (shown) => removeStop(shown, stop)).then(
              (isDone) => isDone && onClose(),
            ),
        },
      ],
    });
  }
  return (
    <View style={styles.place}>
      <View style={styles.line}>
        <View style={[styles.icon, { backgroundColor: colors.backgroundTertiary }]}>
          <SystemText allowFontScaling={false} style={styles.emoji}>
            {getPinIcon(stop.icon_key).emoji}
          </SystemText>
        </View>
        <View style={styles.words}>
          <Text size="title" weight="bold">
            {name}
          </Text>
          <Text size="small" color="textSecondary">
            {facts.filter(Boolean).join(' · ')}
          </Text>
          {stop.pending_sync && (
            <Text size="small" color="textSecondary">
              {t('place_sheet.pending_sync')}
            </Text>
          )}
        </View>
      </View>
      <View style={styles.line}>
        <Text selectable>{formatCoordinates(at, 5)}</Text>
        <IconButton
          icon={copied === plain ? 'check' : 'copy'}
          size={20}
          label={t(copied === plain ? 'common.copied' : 'place_sheet.copy_coordinates')}
          onPress={() => void copy(plain)}
        />
      </View>
      {isOwner ? (
        <PinNote
          label={t('place_sheet.note_label')}
          note={stop.note ?? ''}
          onSave={(note) =>
            change('note', (shown) => changeOwnPlace(shown, stop, { note: note.trim() || null }))
          }
        />
      ) : (
        !!stop.note?.trim() && <Text selectable>{stop.note.trim()}</Text>
      )}
      <View style={styles.actions}>
        <NavigateButton
          stop={stop}
          trip={{ ...placeOnPage(page), index: (day.destinations ?? []).indexOf(stop) }}
        />
        <Button
          small
          kind="secondary"
          icon="share"
          title={t('common.share')}
          onPress={() => void shareOrCopy(shareMessage({ ...at, name }), name)}
        />
        {isOwner && (
          <Button
            small
            kind="secondary"
            icon="pin"
            title={t('place_sheet.move')}
            onPress={onMove}
          />
        )}
      </View>
      {isOwner && (
        <Button
          wide
          kind="quiet"
          icon="trash"
          title={t('place_sheet.remove_pin')}
          busy={saving}
          onPress={remove}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { gap: space.l },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  icon: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  emoji: { fontSize: 24, lineHeight: 30 },
  words: { flex: 1, gap: 2 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
