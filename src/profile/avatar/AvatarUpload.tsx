import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { hasUploadedAvatar } from '@/art/avatars/avatarFacts';
import { avatarPickerTexts } from '@/art/avatars/avatarPickerTexts';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Avatar } from '@/core/ui/Avatar';
import { dialog } from '@/core/ui/dialog';
import type { DialogButton } from '@/core/ui/DialogQuestion';
import { IconButton } from '@/core/ui/IconButton';
import { lateView } from '@/core/ui/lateView';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { User } from '@/records/user';

import { avatarTexts } from './avatarTexts';
import { useAvatarUpload } from './useAvatarUpload';

const AvatarCropModal = lateView(() =>
  import('./AvatarCropModal').then((file) => file.AvatarCropModal),
);

const StyledAvatarPicker = lateView(() =>
  import('@/art/avatars/StyledAvatarPicker').then((file) => file.StyledAvatarPicker),
);

const SIZE = 100;

/** The traveller's picture, and the way to another one. */
export function AvatarUpload({ user }: { user: User }) {
  const t = useTexts(avatarTexts, avatarPickerTexts, commonTexts);
  const { colors } = useColors();
  const [isChoosing, setChoosing] = useState(false);
  const { busy, photo, preview, close, pick, crop, remove } = useAvatarUpload(() =>
    setChoosing(true),
  );
  const shown = preview ? { ...user, avatar_url: preview, avatar_thumbnail_url: null } : user;
  const cancel: DialogButton = { text: t('common.cancel'), style: 'cancel' };

  const confirmRemoval = () =>
    dialog.ask({
      title: t('avatar.confirm_remove_title'),
      message: t('avatar.confirm_remove'),
      buttons: [
        cancel,
        { text: t('avatar.remove'), style: 'destructive', onPress: () => void remove() },
      ],
    });
  const showOptions = () =>
    dialog.ask({
      title: t('avatar.change_photo'),
      buttons: [
        cancel,
        { text: t('avatar.take_photo'), onPress: () => void pick(true) },
        { text: t('avatar.choose_photo'), onPress: () => void pick(false) },
        ...(user.avatar_source === 'uploaded'
          ? [{ text: t('avatar.remove'), style: 'destructive', onPress: confirmRemoval } as const]
          : []),
      ],
    });
  return (
    <View>
      <Pressable
        accessibilityRole="button"
        // Whoever steers by voice says what stands on it.
        accessibilityLabel={`${t('avatar.change_photo')}, ${t('avatar.edit')}`}
        aria-busy={busy}
        aria-disabled={busy}
        disabled={busy}
        onPress={showOptions}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <Avatar user={shown} size={SIZE} />
        {busy && (
          <View style={styles.veil}>
            <ActivityIndicator size="large" color="#ffffff" />
          </View>
        )}
        <View
          style={[
            styles.badge,
            { backgroundColor: colors.buttonPrimary, borderColor: colors.cardBackground },
          ]}
        >
          <Text size="caption" weight="bold" color="buttonText" maxFontSizeMultiplier={1.3}>
            {t('avatar.edit')}
          </Text>
        </View>
      </Pressable>
      {hasUploadedAvatar(user) && (
        <View style={styles.wand}>
          <IconButton
            kind="floating"
            icon="wand"
            size={20}
            color="primary"
            label={t('styled_avatar.choose_style')}
            onPress={() => setChoosing(true)}
          />
        </View>
      )}
      <StyledAvatarPicker user={user} visible={isChoosing} onClose={() => setChoosing(false)} />
      {photo && <AvatarCropModal photo={photo} onSave={crop} onClose={close} />}
    </View>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.7 },
  veil: {
    ...StyleSheet.absoluteFill,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  wand: { position: 'absolute', top: -space.s, end: -space.m },
  badge: {
    position: 'absolute',
    end: -space.xs,
    bottom: 0,
    paddingHorizontal: space.s,
    paddingVertical: 2,
    borderRadius: radius.round,
    borderWidth: 2,
  },
});
