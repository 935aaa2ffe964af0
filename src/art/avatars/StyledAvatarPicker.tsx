import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { AVATAR_STYLE_ORDER } from '@/records/artStyles';
import type { User } from '@/records/user';

import { styleName } from '../styles/styleName';
import { isStyleLocked } from '../styles/styleTiers';
import { usePaintedAvatars } from '../styles/useStudio';
import { PaintingTile } from '../tiles/PaintingTile';
import { QuotaLine } from '../tiles/QuotaLine';
import { leadToAccount, tellLocked, tellRefusal } from '../tiles/refusals';
import { tileStateOf } from '../tiles/tileState';
import { UnheardNotice } from '../tiles/UnheardNotice';
import { savePaintings } from '../viewer/savePaintings';
import { StyledImageViewer, type ViewedImage } from '../viewer/StyledImageViewer';
import { photoOf } from './avatarFacts';
import { avatarPickerTexts } from './avatarPickerTexts';
import { selectAvatar } from './selectAvatar';

interface Props {
  user: User;
  visible: boolean;
  onClose: () => void;
}

/** The traveller's photo painted in styles, and which of them the account shows. */
export function StyledAvatarPicker({ visible, onClose, user }: Props) {
  const t = useTexts(avatarPickerTexts);
  return (
    <BottomSheet visible={visible} title={t('styled_avatar.choose_style')} onClose={onClose}>
      <Portraits user={user} leave={onClose} />
    </BottomSheet>
  );
}

const PHOTO = 'photo';

function Portraits({ user, leave }: { user: User; leave: () => void }) {
  const t = useTexts(avatarPickerTexts, commonTexts);
  const locale = useLocale();
  const studio = usePaintedAvatars({ isVisible: true });
  const { images, heard, failure, quota, paint, isBusy } = studio;
  const flight = useSingleFlight();
  const [selecting, setSelecting] = useState<number | typeof PHOTO | null>(null);
  const [viewed, view] = useState<ViewedImage | null>(null);
  const photo = photoOf(user);

  const areDone = heard && !images.some(({ style }) => isBusy(style));
  useEffect(() => {
    // Other screens read the portraits from the account.
    if (areDone) void session.refreshUser();
  }, [areDone]);

  const nameOf = ({ style }: { style: string }) =>
    style === PHOTO ? t('styled_avatar.style_original') : styleName(locale, style);
  const select = (id: number | null) =>
    flight.run(async () => {
      setSelecting(id ?? PHOTO);
      await selectAvatar(id).catch((error) => {
        console.warn('[art] The portrait was not taken:', error);
        dialog.notice(getNetworkErrorMessage(error, t('styled_avatar.select_failed')));
      });
      setSelecting(null);
    });
  const order = async (style: string, regenerate: boolean) =>
    tellRefusal(await paint(style, { regenerate }), 'styled_avatar', leave);
  const askForRepaint = (style: string) =>
    dialog.ask({
      title: t('styled_avatar.regenerate_confirm'),
      message: t('styled_avatar.regenerate_confirm_message'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('common.confirm'),
          style: 'destructive',
          onPress() {
            view(null);
            void order(style, true);
          },
        },
      ],
    });

  const pages: ViewedImage[] = [
    ...(photo ? [{ id: PHOTO, style: PHOTO, image_url: photo }] : []),
    ...images.flatMap(({ id, style, status, image_url }) =>
      status === 'completed' && image_url ? [{ id, style, image_url }] : [],
    ),
  ];
  return (
    <View style={styles.picker}>
      <View style={styles.grid}>
        <PaintingTile
          isRound
          name={t('styled_avatar.style_original')}
          state={selecting === PHOTO ? 'busy' : 'ready'}
          picture={photo}
          sign={<Icon name="user" size={40} color="textSecondary" />}
          isSelected={!images.some((one) => one.is_primary) && user.avatar_source !== 'styled'}
          onPress={() => void select(null)}
          onView={photo ? () => view(pages[0]) : undefined}
        />
        {AVATAR_STYLE_ORDER.map((style) => {
          const avatar = images.find((one) => one.style === style);
          // It may be there already. Others are known from the account.
          if (!avatar && !heard && failure) return null;
          const state = tileStateOf(avatar ? [avatar] : [], {
            isLocked: isStyleLocked(style, user.effective_tier, 'avatar'),
            isBusy: isBusy(style) || (!!avatar && selecting === avatar.id),
          });
          return (
            <PaintingTile
              key={style}
              isRound
              name={nameOf({ style })}
              state={state}
              picture={avatar?.image_url}
              sign={<Icon name="sparkles" size={28} color="textSecondary" />}
              isSelected={!!avatar?.is_primary && state === 'ready'}
              isSpent={quota?.quota_exceeded}
              onPress={() => {
                if (state === 'locked') tellLocked(style, 'styled_avatar', leave);
                else if (state === 'ready') void select(avatar!.id);
                else void order(style, state === 'failed');
              }}
              onView={() => view(pages.find(({ id }) => id === avatar?.id) ?? null)}
            />
          );
        })}
      </View>
      <UnheardNotice studio={studio} />
      <QuotaLine quota={quota} signIn={() => leadToAccount('styled_avatar', leave)} />
      <StyledImageViewer
        images={pages}
        viewed={viewed}
        onView={view}
        nameOf={nameOf}
        repaint={({ style }) => (style === PHOTO ? null : () => askForRepaint(style))}
        save={({ style, image_url: address }) =>
          savePaintings([{ address, prefix: `avatar_${style}` }])
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  picker: { gap: space.l },
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: '3.5%', rowGap: space.l },
});
