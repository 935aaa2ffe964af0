import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { Trip } from '@/records/trip';
import { FileShareSheet } from '@/sharing/files/FileShareSheet';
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
  const t = useTexts(videoTexts);
  const [opened, setOpened] = useState<string | null>(null);
  const link = video.link ?? filmPageOf(trip) ?? opened;
  useEffect(() => {
    if (visible && !link) void socialShareLink(trip.id).then(setOpened);
  }, [visible, link, trip.id]);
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
    </FileShareSheet>
  );
}

const styles = StyleSheet.create({
  done: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: space.s },
});
