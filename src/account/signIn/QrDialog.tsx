/*
 * Shows a dialog whose box holds a picture of a code, a button to ask for a new one, or a spinner.
 * It keeps no state: what to show comes in through the props, and presses go out through two
 * callbacks. Since any status but "idle" keeps it open, `onClose` has to bring the status back to
 * "idle" for the dialog to go.
 */
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { DialogFrame } from '@/core/ui/DialogFrame';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';

import type { QrState } from './qrSignIn';
import { signInTexts } from './signInTexts';

/**
 * SignInWays spreads the state of its store in here, and uses the same function for `onRenew` as
 * for the first code.
 */
type Props = QrState & { onRenew: () => void; onClose: () => void };

export function QrDialog({ status, picture, problem, onRenew, onClose }: Props) {
  const t = useTexts(signInTexts, commonTexts);
  const { colors } = useColors();
  const title = t('profile.wechat_qr_title');
  // The order of the choices in the box matters. A picture wins over the status, so an expired
  // code gives way to the renew button only once its picture is gone from the state. After
  // "expired" and "error", whatever is left counts as loading. An empty `problem` falls back to
  // the text of the status, such as `profile.wechat_qr_expired`.
  return (
    <DialogFrame visible={status !== 'idle'} label={title} onClose={onClose}>
      <Text size="title" weight="bold" heading align="center">
        {title}
      </Text>
      <Text size="small" color="textSecondary" align="center">
        {t('profile.wechat_qr_hint')}
      </Text>
      <View
        testID="wechat-qr-box"
        style={[styles.box, { backgroundColor: colors.backgroundTertiary }]}
      >
        {picture ? (
          <Picture
            uri={picture}
            alt={t('profile.wechat_qr_picture')}
            contentFit="contain"
            style={styles.picture}
            testID="wechat-qr-image"
          />
        ) : status === 'expired' || status === 'error' ? (
          <Renew
            text={problem || t(`profile.wechat_qr_${status}`)}
            onPress={onRenew}
            testID={status === 'expired' ? 'wechat-qr-refresh' : 'wechat-qr-retry'}
          />
        ) : (
          <ActivityIndicator
            accessibilityLabel={t('common.loading')}
            size="large"
            color={colors.primary}
          />
        )}
      </View>
      <Button
        wide
        kind="secondary"
        title={t('common.cancel')}
        onPress={onClose}
        testID="wechat-qr-cancel"
      />
    </DialogFrame>
  );
}

/**
 * Keeps `text` for itself and hands the rest on to the Pressable, which fills the box, so a press
 * anywhere in it counts.
 */
const Renew = ({ text, ...press }: { text: string; onPress: () => void; testID: string }) => (
  <Pressable accessibilityRole="button" accessibilityLabel={text} style={styles.renew} {...press}>
    <Icon name="refresh" size={32} color="primary" />
    <Text color="link" weight="medium" align="center">
      {text}
    </Text>
  </Pressable>
);

/**
 * The box has a fixed size, so the dialog does not jump when picture, spinner and button change
 * places; the hidden overflow cuts the picture's white ground to the round corners.
 */
const styles = StyleSheet.create({
  box: {
    alignSelf: 'center',
    width: 240,
    height: 240,
    borderRadius: radius.l,
    overflow: 'hidden',
    justifyContent: 'center',
  },
  // Scanners want dark on light, in the dark theme too.
  picture: { flex: 1, backgroundColor: '#ffffff' },
  renew: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.m,
    padding: space.l,
  },
});
