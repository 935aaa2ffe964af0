/*
 * Shows the selected pin in a bottom sheet, with its photos, note and actions, and a viewer for
 * photos that fill the screen. The controls own which pin is selected and which photo is opened,
 * while the photo shown in the carousel is local state. Two lists of photos run side by side:
 * photos has them all, and viewable has those with an address. An index of one must be translated
 * before it is used on the other, because the carousel and the strip count in photos and the
 * viewer counts in viewable.
 */
import { useState } from 'react';
import { StyleSheet, Text as SystemText, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { lateView } from '@/core/ui/lateView';
import { SPLIT_VIEW_MIN_SHORT_SIDE } from '@/core/ui/layout';
import type { PhotoViewerProps } from '@/core/ui/photos/PhotoViewerModal';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { uiTexts } from '@/core/ui/uiTexts';
import { useColors } from '@/core/ui/useColors';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { getPinIcon, pinIconTexts } from '@/trips/words/pinIcons';

import { pinKeyOf } from '../openPins';
import type { DayMapPin } from '../pin.types';
import { choosePhotoSource, photoActions } from './photoActions';
import { PinNote } from './PinNote';
import { pinPhotoUri } from './pinPhoto';
import { PinPhotoCarousel, PinPhotoDots } from './PinPhotoCarousel';
import { PinPhotoStrip } from './PinPhotoStrip';
import { pinViewTexts } from './pinViewTexts';
import type { DayMapPinControls } from './useDayMapPinControls';
import { usePinMeta } from './usePinMeta';

/**
 * The viewer's module comes through a dynamic import, so this module doesn't pull it in when it is
 * loaded itself.
 */
const PhotoViewer = lateView<PhotoViewerProps>(() =>
  import('@/core/ui/photos/PhotoViewerModal').then((file) => file.PhotoViewerModal),
);

interface Props {
  controls: DayMapPinControls;
  isOwner: boolean;
}

/** A pin with its photos and its note. */
export function MapPinDetailSheet({ controls, isOwner }: Props) {
  const t = useTexts(pinIconTexts);
  // The sheet is visible exactly while a pin is selected. Closing clears the pin and the opened
  // photo together, so that no photo index is left over for the next pin.
  const { selectedPin: pin, show } = controls;
  return (
    <BottomSheet
      visible={!!pin}
      onClose={() => show({ pinKey: null, photo: null })}
      title={pin ? t(`map_pin_icon.${getPinIcon(pin.icon_key).key}`) : ''}
    >
      {pin && <PinDetails key={pinKeyOf(pin)} pin={pin} controls={controls} isOwner={isOwner} />}
    </BottomSheet>
  );
}

/**
 * Mounted with the pin's key, so another pin gets a new instance and its own starting photo
 * instead of the index chosen for the last one.
 */
function PinDetails({ pin, controls, isOwner }: Props & { pin: DayMapPin }) {
  const t = useTexts(pinViewTexts, uiTexts);
  const { colors } = useColors();
  const metaOf = usePinMeta();
  const isOffline = !useNetworkState().online;
  const { photo: opened, show, canEditPhotos } = controls;
  // Missing photos count as an empty list, so the lengths and indexes below need no further check
  // for null.
  const photos = pin.photos ?? [];
  // The size is read through a hook, so turning the phone renders again and can switch between the
  // stacked and the side by side arrangement.
  const { width, height } = useWindowDimensions();
  // A phone that is held sideways has no room for words below a photo.
  const isBeside = photos.length > 0 && width > height && height < SPLIT_VIEW_MIN_SHORT_SIDE;
  // Those without an address can't fill the screen.
  const viewable = photos.filter((photo) => pinPhotoUri(photo));
  // Translates the opened photo from viewable to photos, once at mount. With photos [A, B, C]
  // where A has no address, viewable is [B, C]: opened 0 means B, so chosen starts at 1. With
  // nothing opened it also starts at the first viewable photo. If none is viewable, indexOf gives
  // -1, which the next line corrects.
  const [chosen, setChosen] = useState(() => photos.indexOf(viewable[opened ?? 0]));
  // Chosen may lie outside the list after a photo is removed. With chosen 2 and two photos left,
  // this gives 1. With no photos the inner part is -1 and the result is 0, so code that reads
  // photos[index] must still check for an empty list.
  const index = Math.max(0, Math.min(chosen, photos.length - 1));
  // The way back, from photos to viewable. It is -1 for a photo without an address, and then the
  // carousel gets no onExpand.
  const page = viewable.indexOf(photos[index]);
  // Builds the actions for whichever photo it is given, because the carousel and the viewer can
  // stand at different photos.
  const actionsOf = (photo: (typeof photos)[number]) =>
    photoActions(photo, {
      canEdit: isOwner,
      isOffline,
      // Both handlers are started without waiting for them; void marks that their result is
      // dropped on purpose.
      onRemove: (one) => void controls.handleRemovePhoto(one),
      onReport: (one) => void controls.handleReportPhoto(one),
    });
  // Without photos there is nothing at photos[0] to build actions for, hence the check.
  const actions = photos.length ? actionsOf(photos[index]) : [];
  // If the shown photo has a report action, it is repeated as a button of its own below the note,
  // with the same icon, label and handler.
  const report = actions.find(({ key }) => key === 'report');
  // Undefined when photos can't be edited. That hides the button for a pin without photos, and the
  // strip is handed the same undefined as its onAdd.
  const addPhoto = canEditPhotos
    ? () => choosePhotoSource((source) => void controls.handleAddPhotos(source))
    : undefined;
  // Counts as 0 for anyone but the owner, so the notice about removed photos is the owner's alone.
  const removed = isOwner ? (pin.removed_photos_count ?? 0) : 0;
  // A note of nothing but spaces becomes an empty string, which a visitor doesn't see and which
  // adds no caption to the viewer.
  const note = pin.note?.trim() ?? '';
  const { emoji } = getPinIcon(pin.icon_key);
  const meta = metaOf(pin, isOwner);
  // Made once and placed in one of two spots: above everything when stacked, or at the top of the
  // words when these stand beside the photo. With a count of 0 it is false, which React draws as
  // nothing.
  const notice = removed > 0 && (
    <Banner text={t('pin_photos.removed_notice', { count: removed })}>
      <Button
        small
        kind="secondary"
        title={t('ui.ok')}
        onPress={controls.handleDismissRemovedNotice}
      />
    </Banner>
  );
  return (
    <View style={styles.details}>
      {!isBeside && notice}
      <View style={isBeside ? styles.columns : styles.details}>
        {photos.length > 0 && (
          <View style={styles.details}>
            <PinPhotoCarousel
              photos={photos}
              index={index}
              onIndexChange={setChosen}
              isBeside={isBeside}
              onExpand={page < 0 ? undefined : () => show({ photo: page })}
              actions={actions}
            />
            {!isOwner && <PinPhotoDots count={photos.length} index={index} />}
          </View>
        )}
        <View style={[styles.details, isBeside && styles.column]}>
          {isBeside && notice}
          {photos.length > 0 && isOwner && (
            <PinPhotoStrip
              photos={photos}
              selectedIndex={index}
              onSelect={setChosen}
              onAdd={addPhoto}
            />
          )}
          <View style={styles.about}>
            <View style={[styles.icon, { backgroundColor: colors.backgroundTertiary }]}>
              <SystemText allowFontScaling={false} style={styles.emoji}>
                {emoji}
              </SystemText>
            </View>
            <View style={styles.words}>
              {isOwner ? (
                <PinNote note={note} onSave={controls.handleSaveSelectedPinNote} />
              ) : (
                !!note && <Text selectable>{note}</Text>
              )}
              <Text size="small" color="textSecondary">
                {meta}
              </Text>
            </View>
          </View>
          {report && (
            <Button
              wide
              kind="quiet"
              icon={report.icon}
              title={report.label}
              onPress={report.onPress}
            />
          )}
          {!photos.length && addPhoto && (
            <Button
              wide
              kind="secondary"
              icon="camera"
              title={t('pin_photos.add_photo')}
              onPress={addPhoto}
            />
          )}
          {isOwner && (
            <Button
              wide
              kind="quiet"
              icon="trash"
              title={t('map_pins.remove')}
              onPress={controls.handleRemoveSelectedPin}
            />
          )}
        </View>
      </View>
      <PhotoViewer
        photos={opened === null ? null : viewable.map((photo) => pinPhotoUri(photo)!)}
        initialIndex={opened ?? 0}
        onIndexChange={(photo) => show({ photo })}
        onClose={() => show({ photo: null })}
        caption={note && `${emoji} ${note}`}
        subcaption={meta}
        menuLabel={t('pin_photos.photo_options')}
        menuActions={(at) => (viewable[at] ? actionsOf(viewable[at]) : [])}
      />
    </View>
  );
}

/**
 * The column takes the width that the photos leave in the row, and flex on the words lets a long
 * note wrap beside the icon instead of pushing past the edge.
 */
const styles = StyleSheet.create({
  details: { gap: space.l },
  columns: { flexDirection: 'row', gap: space.l },
  column: { flex: 1 },
  about: { flexDirection: 'row', gap: space.m },
  icon: {
    width: 48,
    height: 48,
    borderRadius: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  emoji: { fontSize: 24, lineHeight: 30 },
  words: { flex: 1, gap: space.s, justifyContent: 'center' },
});
