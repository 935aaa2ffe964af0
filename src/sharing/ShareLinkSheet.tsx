import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { folder } from '@/core/tools/folder';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { QrCode } from '@/core/ui/QrCode';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { sharePicture } from '@/platform/sharing/sharePicture';

import { qrPicture } from './qrPicture';
import { sharingTexts } from './sharingTexts';
import { LinkToShare } from './social/LinkToShare';

const CODE_SIZE = 180;

interface LinkProps {
  link: string;
  /** What the link opens. */
  name: string;
  /** Goes with the link into other apps. */
  words: string;
  /** What scanning does. */
  hint: string;
  /** A `LinkNote`: who can see it. */
  note?: ReactNode;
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
  const t = useTexts(sharingTexts);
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
      <LinkToShare link={link} name={name} words={words} note={note} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { gap: space.l, paddingBottom: space.s },
  code: { alignItems: 'center', gap: space.s },
});
