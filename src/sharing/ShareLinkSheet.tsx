import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { folder } from '@/core/tools/folder';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { QrCode } from '@/core/ui/QrCode';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { clipboard } from '@/platform/sharing/clipboard';
import { sharePicture } from '@/platform/sharing/sharePicture';

import { qrPicture } from './qrPicture';
import { sharingTexts } from './sharingTexts';
import { SocialShareButtons } from './social/SocialShareButtons';

const COPIED_MS = 2000;
const CODE_SIZE = 180;

interface LinkProps {
  link: string;
  /** What the link opens. */
  name: string;
  /** Goes with the link into other apps. */
  words: string;
  /** What scanning does. */
  hint: string;
  /** Who can see it. */
  note?: string;
  /** More ways to let others take part. */
  children?: ReactNode;
}

type Props = Omit<LinkProps, 'link'> & {
  visible: boolean;
  onClose: () => void;
  link: string | null;
  /** While there is no link yet. */
  waiting?: ReactNode;
};

/** A link for others: as a code to scan, to copy, and to hand to another app. */
export function ShareLinkSheet({ visible, onClose, link, waiting, ...shared }: Props) {
  const t = useTexts(sharingTexts);
  return (
    <BottomSheet
      visible={visible}
      title={t('sharing.qr_code_title')}
      onClose={onClose}
      footer={
        link && (
          <Button
            wide
            icon="share"
            title={t('sharing.share_qr')}
            onPress={() => void sendCode(link, shared.name)}
          />
        )
      }
    >
      {link ? <SharedLink link={link} {...shared} /> : waiting}
    </BottomSheet>
  );
}

async function sendCode(link: string, name: string): Promise<void> {
  const file = `${folder('cache')}/qr_code_${clock.now()}.png`;
  try {
    await files.write(file, qrPicture(link));
  } catch (error) {
    console.warn('[sharing] The code could not be written:', error);
    return dialog.notice(commonTexts.t('common.error'), sharingTexts.t('sharing.error_occurred'));
  }
  // Whoever closes the list of apps has changed their mind.
  await sharePicture(file, name || 'Velmora').catch(() => undefined);
}

function SharedLink({ link, name, words, hint, note, children }: LinkProps) {
  const t = useTexts(sharingTexts, commonTexts);
  const { colors } = useColors();
  const [copies, setCopies] = useState(0);
  const [isCopied, setCopied] = useState(false);
  /** Its place is the same whatever it says, so that nothing moves under the finger. */
  const [copyWidth, setCopyWidth] = useState(0);
  useEffect(() => {
    if (copies) return clock.after(COPIED_MS, () => setCopied(false));
  }, [copies]);

  async function copyLink(): Promise<boolean> {
    const isDone = await clipboard.write(link).catch(() => false);
    setCopied(isDone);
    setCopies((count) => count + 1);
    if (!isDone) dialog.notice(t('common.error'), t('sharing.copy_failed'));
    return isDone;
  }

  return (
    <View style={styles.sheet}>
      <View style={styles.code}>
        <QrCode text={link} size={CODE_SIZE} label={t('sharing.qr_code_title')} />
        <Text weight="bold" align="center">
          {name}
        </Text>
        <Text size="small" color="textSecondary" align="center">
          {hint}
        </Text>
      </View>
      <View style={[styles.link, { backgroundColor: colors.backgroundTertiary }]}>
        <View style={styles.address}>
          <Text size="caption" color="textSecondary" tinted>
            {t('sharing.share_url')}
          </Text>
          <Text size="small" tinted selectable numberOfLines={2}>
            {link}
          </Text>
        </View>
        <View
          style={{ minWidth: copyWidth }}
          onLayout={({ nativeEvent: { layout } }) =>
            setCopyWidth((widest) => Math.max(widest, layout.width))
          }
        >
          <Button
            small
            wide
            kind="secondary"
            icon={isCopied ? 'check' : 'copy'}
            title={t(isCopied ? 'sharing.copied' : 'sharing.copy_link')}
            onPress={() => void copyLink()}
          />
        </View>
      </View>
      {!!note && (
        <Text size="small" color="textSecondary" align="center">
          {note}
        </Text>
      )}
      <Text size="small" weight="medium" align="center">
        {t('sharing.share_on')}
      </Text>
      <SocialShareButtons link={link} words={words} name={name} copyLink={copyLink} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { gap: space.l, paddingBottom: space.s },
  code: { alignItems: 'center', gap: space.s },
  link: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
  },
  address: { flexGrow: 1, flexShrink: 1, flexBasis: 150 },
});
