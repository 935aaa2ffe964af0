import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { Trip } from '@/records/trip';
import { FileShareSheet } from '@/sharing/files/FileShareSheet';
import { sharingTexts } from '@/sharing/sharingTexts';
import { LinkNote } from '@/sharing/social/LinkNote';
import { socialShareLink } from '@/sharing/social/socialShareLink';
import { filmPageOf } from '@/sharing/tripLink';

import { filmLink } from './filmLink';
import type { TripVideo } from './useTripVideo';
import { videoTexts } from './videoTexts';

interface Props {
  trip: Trip;
  video: TripVideo;
  avatarStyle: string | null;
  visible: boolean;
  onClose: () => void;
}

/** The film of a trip, ready for friends. */
export function VideoSheet({ trip, video, avatarStyle, visible, onClose }: Props) {
  const t = useTexts(videoTexts, sharingTexts);
  const [opened, setOpened] = useState<string | null>(null);
  const [isOpening, setOpening] = useState(false);
  const link = video.link ?? filmPageOf(trip) ?? opened;
  async function open(): Promise<void> {
    setOpening(true);
    const made = await socialShareLink(trip.id);
    setOpening(false);
    setOpened(made);
    if (!made) dialog.notice(t('sharing.error_occurred'));
  }
  const name = trip.name || trip.region || '';
  return (
    <FileShareSheet
      kind="video"
      visible={visible}
      onClose={onClose}
      name={name}
      file={video.video}
      link={link && filmLink(link, avatarStyle)}
      note={trip.is_public === false && <LinkNote text={t('video.trip_is_private')} />}
      preview={video.picture}
      words={t('sharing.video_share_message', { tripName: name })}
    >
      {video.isNew && (
        <View style={styles.done}>
          <Icon name="check-circle" color="success" />
          <Text weight="medium">{t('video.ready')}</Text>
        </View>
      )}
      {!link && (
        <Button
          kind="secondary"
          icon="link"
          busy={isOpening}
          title={t('video.open_link')}
          onPress={() => void open()}
        />
      )}
    </FileShareSheet>
  );
}

const styles = StyleSheet.create({
  done: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: space.s },
});
