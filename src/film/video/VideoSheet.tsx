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
  const t = useTexts(videoTexts);
  const [opened, setOpened] = useState<string | null>(null);
  const link = video.link ?? filmPageOf(trip) ?? opened;
  const isPrivate = trip.is_public === false;
  const name = trip.name || trip.region || '';
  return (
    <FileShareSheet
      kind="video"
      visible={visible}
      onClose={onClose}
      name={name}
      file={video.video}
      link={link && filmLink(link, avatarStyle)}
      note={
        link ? (
          isPrivate && <LinkNote text={t('video.trip_is_private')} />
        ) : (
          <LinkButton tripId={trip.id} onOpened={setOpened} />
        )
      }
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

/** With a link others can watch the film, also of a trip that is private: only its traveller opens it. */
function LinkButton({ tripId, onOpened }: { tripId: number; onOpened: (link: string) => void }) {
  const t = useTexts(videoTexts, sharingTexts);
  const [busy, setBusy] = useState(false);
  async function open(): Promise<void> {
    setBusy(true);
    const link = await socialShareLink(tripId);
    setBusy(false);
    if (link) onOpened(link);
    else dialog.notice(t('sharing.error_occurred'));
  }
  return (
    <Button
      small
      kind="secondary"
      icon="link"
      busy={busy}
      title={t('video.open_link')}
      onPress={() => void open()}
    />
  );
}

const styles = StyleSheet.create({
  done: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: space.s },
});
