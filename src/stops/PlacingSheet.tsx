import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { mayAddPins } from '@/core/session/tiers';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';
import { openPlaceSheet, usePlaceSheet } from '@/trips/edits/placeSheet';
import { mayEditDay } from '@/trips/facts/mayEditDay';

import { pinViewTexts } from '@/pins/views/pinViewTexts';
import { placeModes } from './placeModes';
import { placeSheetTexts } from './placeSheetTexts';
import { type ModeProps, placingOf } from './placing';
import { placingWords } from './placingWords';

/** What to make of a place on the map, or where on it a stop is. */
export function PlacingSheet({ page }: Pick<ModeProps, 'page'>) {
  const t = useTexts(placeSheetTexts, pinViewTexts, ownPlaceTexts);
  const { day, trip, tripType, isOwner, offline, toTop } = page;
  const sheet = usePlaceSheet(day.id);
  const { user } = useAuth();
  const canSearchHotels = useNetworkState().online && !offline;
  // A form that is being filled in stays, though the network comes or goes.
  const [opened, setOpened] = useState({ sheet, canSearchHotels });
  if (sheet !== opened.sheet) setOpened({ sheet, canSearchHotels });
  const canAddPins = mayAddPins(user);
  const canEdit = isOwner || mayEditDay(day, trip, tripType, user?.id);
  const rights = { canAddPins, canSearchHotels: opened.canSearchHotels };
  const placing = canEdit ? placingOf(sheet, day, trip, rights) : null;
  const onClose = () => openPlaceSheet(day.id, null);

  const modes = placeModes.filter(
    ({ forOwner, when }) => placing && when(placing) && (isOwner || !forOwner),
  );
  const shown = modes.find(({ key }) => key === placing?.mode);
  const [title, line] = placing ? placingWords(placing, day, t) : [''];
  const lacksHotels = !canSearchHotels && modes.some(({ key }) => key === 'hotel');
  return (
    <BottomSheet visible={!!shown} onClose={onClose} title={title} scroll={false} padded={false}>
      {!!line && (
        <Text size="small" color="textSecondary" numberOfLines={2} style={styles.line}>
          {line}
        </Text>
      )}
      {sheet?.kind === 'new' && (
        <View
          role="radiogroup"
          aria-label={t('place_sheet.mode_switch_label')}
          style={styles.modes}
        >
          {modes.map(({ key }) => (
            <Chip
              key={key}
              role="radio"
              title={t(`place_sheet.mode_${key}`)}
              selected={key === placing?.mode}
              disabled={key === 'hotel' && lacksHotels}
              onPress={() => openPlaceSheet(day.id, { ...sheet, mode: key })}
            />
          ))}
        </View>
      )}
      {sheet?.kind === 'new' && placing?.mode === 'stay' && lacksHotels && (
        <Text size="small" color="textSecondary" style={styles.line}>
          {t('place_sheet.hotel_offline')}
        </Text>
      )}
      {shown && placing && sheet && sheet.kind !== 'details' && (
        <shown.View
          page={page}
          placing={placing}
          onClose={onClose}
          onPick={(draft) => {
            const mode = sheet.kind === 'new' && { mode: placing.mode };
            openPlaceSheet(day.id, { ...sheet, ...mode, draft, isPicking: true });
            toTop();
          }}
        />
      )}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  line: { flexShrink: 0, paddingHorizontal: space.xl, paddingBottom: space.m },
  modes: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    paddingHorizontal: space.xl,
    paddingTop: space.xs,
    paddingBottom: space.m,
  },
});
