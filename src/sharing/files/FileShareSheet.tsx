import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { formatPercent } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { Picture } from '@/platform/pictures/pictures';

import { sharingTexts } from '../sharingTexts';
import { LinkToShare } from '../social/LinkToShare';
import { inOwnLanguage } from '../tripLink';
import { namedFile } from './fileNames';
import { fileTexts } from './fileTexts';
import { saveVideo } from './saveToPhone';
import { shareRemoteFile } from './shareRemoteFile';

type FileProps = {
  kind: 'image' | 'video';
  /** Whose picture or video it is: the trip's name. */
  name: string;
  /** The address of the file itself. A trip without a video shares its link alone. */
  file: string | null;
  /** What others open; by default the file. */
  link?: string | null;
  /** A `LinkNote`: who can open the link. Or what stands in its place, where there is none. */
  note?: ReactNode;
  preview?: string | null;
  /** Goes with the link into other apps. */
  words?: string;
  /** Above all else. */
  children?: ReactNode;
};

type Props = FileProps & { visible: boolean; onClose: () => void };

/** A picture or a video for others: its link, the file itself, and a copy for one's own photos. */
export function FileShareSheet({ visible, onClose, ...given }: Props) {
  const t = useTexts(fileTexts);
  const { file, link = file } = given;
  const shared = { ...given, link: link && inOwnLanguage(link) };
  const title = t(shared.kind === 'image' ? 'styled_image.share_image' : 'video.share_title');
  return (
    <BottomSheet
      visible={visible}
      title={title}
      onClose={onClose}
      footer={shared.file && <FileButtons {...shared} file={shared.file} title={title} />}
    >
      <SharedFile {...shared} />
    </BottomSheet>
  );
}

function SharedFile({ kind, name, link, preview, ...more }: FileProps) {
  const { words, note, children } = more;
  const t = useTexts(sharingTexts);
  return (
    <View style={styles.sheet}>
      {children}
      {!!preview && (
        <View>
          <Picture uri={preview} alt={name} contentFit="contain" style={styles.preview} />
          {kind === 'video' && (
            <View style={styles.play} pointerEvents="none">
              <View style={styles.disc}>
                <Icon name="play" size={24} tint="#FFFFFF" />
              </View>
            </View>
          )}
        </View>
      )}
      {!!name && (
        <Text weight="bold" align="center" numberOfLines={2}>
          {name}
        </Text>
      )}
      {link ? (
        <LinkToShare
          link={link}
          name={name}
          note={note}
          words={words ?? t('sharing.share_message_with_trip_name', { tripName: name })}
        />
      ) : (
        note
      )}
    </View>
  );
}

type ButtonsProps = FileProps & { file: string; title: string };

function FileButtons({ kind, name, file, link, title }: ButtonsProps) {
  const t = useTexts(fileTexts, commonTexts);
  const locale = useLocale();
  const [saving, setSaving] = useState<number | null>(null);
  const [isSharing, setSharing] = useState(false);

  async function save(): Promise<void> {
    setSaving(0);
    const outcome = await saveVideo(file, name, setSaving);
    setSaving(null);
    if (outcome === 'refused')
      dialog.notice(t('video.permission_required'), t('video.permission_save_message'));
    else dialog.notice(t(outcome === 'saved' ? 'video.saved_success' : 'video.save_failed'));
  }
  async function share(): Promise<void> {
    setSharing(true);
    await shareRemoteFile(file, namedFile(kind, name, file), { title, link: link ?? file });
    setSharing(false);
  }

  return (
    <View style={styles.buttons}>
      {kind === 'video' && (
        <View style={styles.button}>
          <Button
            wide
            kind="secondary"
            icon="download"
            busy={saving !== null}
            title={saving ? formatPercent(locale, saving * 100) : t('common.save')}
            label={t('video.save_to_device')}
            onPress={() => void save()}
          />
        </View>
      )}
      <View style={styles.button}>
        <Button
          wide
          icon="share"
          busy={isSharing}
          title={t('common.share')}
          label={title}
          onPress={() => void share()}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { gap: space.l, paddingBottom: space.s },
  preview: { height: 180, borderRadius: radius.m },
  play: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  disc: { padding: space.m, borderRadius: 999, backgroundColor: '#00000099' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1, flexBasis: 140 },
});
