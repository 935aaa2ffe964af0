/*
 * Lets the owner of a look choose the picture that rides along and the map beneath it. Map choices
 * are left to the shared picker, which gets the same scope and stage as the film. Avatar choices
 * go by trip id into the `filmAvatars` store, which `useFilmLook` reads, so a press comes back
 * here as a new `look.ofTrip` and moves the selection. The sheet keeps no selection of its own.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { hasUploadedAvatar, photoOf } from '@/art/avatars/avatarFacts';
import { avatarPickerTexts } from '@/art/avatars/avatarPickerTexts';
import { filmAvatars } from '@/art/avatars/filmAvatars';
import { StyledMapPicker } from '@/art/maps/StyledMapPicker';
import { styleName } from '@/art/styles/styleName';
import { isStyleLocked } from '@/art/styles/styleTiers';
import { usePaintedAvatars } from '@/art/styles/useStudio';
import { PaintingTile } from '@/art/tiles/PaintingTile';
import { tellLocked } from '@/art/tiles/refusals';
import { tileStateOf } from '@/art/tiles/tileState';
import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { AVATAR_STYLE_ORDER } from '@/records/artStyles';
import type { Trip } from '@/records/trip';

import { lookTexts } from './lookTexts';
import type { FilmLook } from './useFilmLook';

interface Props {
  trip: Trip;
  look: FilmLook;
  visible: boolean;
  onClose: () => void;
}

/** How a film looks: who rides along, and on which map. */
export function FilmLookSheet({ trip, look, visible, onClose }: Props) {
  const t = useTexts(lookTexts);
  return (
    <BottomSheet visible={visible} title={t('style_picker.title')} onClose={onClose}>
      <View style={styles.sheet}>
        <Text weight="bold" heading>
          {t('style_picker.section_avatar')}
        </Text>
        <Avatars tripId={trip.id} shown={look.ofTrip} leave={onClose} />
        <Text weight="bold" heading>
          {t('style_picker.section_map')}
        </Text>
        <StyledMapPicker trip={trip} scope={look.scope} stage={look.stage} leave={onClose} />
      </View>
    </BottomSheet>
  );
}

interface AvatarsProps {
  tripId: number;
  shown: string | null;
  leave: () => void;
}

const SIZE = 76;

/**
 * Pictures are told apart by their address: `shown` is the one set for this trip, or null.
 * Choosing null is not the same as never having chosen, since `useFilmLook` lets a stored null
 * override the trip's own `styled_avatar_url`.
 */
function Avatars({ tripId, shown, leave }: AvatarsProps) {
  const t = useTexts(lookTexts, avatarPickerTexts);
  const locale = useLocale();
  const { user } = useAuth();
  const { images, isBusy } = usePaintedAvatars({ isVisible: true });
  const photo = photoOf(user);
  // Rides along in every film for which nothing else was chosen.
  const ownPainting = images.find((one) => one.is_primary);
  // Stands below the hooks, which have to run in the same order on each render.
  if (!hasUploadedAvatar(user))
    return (
      <Text size="small" color="textSecondary" align="center">
        {t('style_picker.no_avatar')}
      </Text>
    );
  // The chosen one, pressed again, gives way to the account's own picture.
  const choose = (address: string) =>
    filmAvatars.choose(tripId, address === shown ? null : address);
  // The uploaded photo has a tile only until an image in the style "original" is completed; while
  // that one is pending or has failed, the photo stays.
  const hasCutOut = images.some(
    ({ style, status }) => style === 'original' && status === 'completed',
  );
  // With nothing chosen for the trip, the selection shows what the account uses: the primary
  // painting if there is one, otherwise the photo, unless the account's source is "styled".
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.row}
      contentContainerStyle={styles.avatars}
    >
      {photo && !hasCutOut && (
        <PaintingTile
          isRound
          width={SIZE}
          name={t('styled_avatar.style_original')}
          state="ready"
          picture={photo}
          sign={null}
          isSelected={shown ? shown === photo : !ownPainting && user?.avatar_source !== 'styled'}
          onPress={() => choose(photo)}
        />
      )}
      {AVATAR_STYLE_ORDER.map((style) => {
        const avatar = images.find((one) => one.style === style);
        const isLocked = isStyleLocked(style, user?.effective_tier, 'avatar');
        // A style without a painting appears only if it is locked, as a hint of what another tier
        // offers. One that is allowed but not painted yet gets no tile, because nothing can be
        // painted from here.
        if (!avatar && !isLocked) return null;
        const state = tileStateOf(avatar ? [avatar] : [], { isLocked, isBusy: isBusy(style) });
        return (
          <PaintingTile
            key={style}
            isRound
            width={SIZE}
            name={styleName(locale, style)}
            state={state}
            picture={avatar?.image_url}
            sign={<Icon name="user" size={28} color="textSecondary" />}
            isSelected={!!avatar && (shown ? avatar.image_url === shown : avatar === ownPainting)}
            onPress={() => {
              // A locked tile explains itself and hands on `leave`, so that the sheet can be
              // closed from there. A tile whose painting has no picture yet ignores the press.
              if (state === 'locked') tellLocked(style, 'styled_avatar', leave);
              else if (avatar?.image_url) choose(avatar.image_url);
            }}
          />
        );
      })}
    </ScrollView>
  );
}

/**
 * The row's negative margin and the equal padding of its content cancel out: avatars start in line
 * with the headings but scroll past them to both sides.
 */
const styles = StyleSheet.create({
  sheet: { gap: space.l },
  row: { marginHorizontal: -space.l },
  avatars: { gap: space.m, paddingHorizontal: space.l, paddingTop: space.s },
});
