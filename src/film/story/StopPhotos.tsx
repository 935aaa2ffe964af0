import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Picture } from '@/platform/pictures/pictures';
import type { Photo } from '@/records/trip';

const SIZE = 48;

export const StopPhotos = ({ photos }: { photos: readonly Photo[] }) =>
  photos.length > 0 && (
    <View style={styles.row}>
      {photos.map(({ url }) => (
        <Picture key={url} uri={url} alt="" style={styles.photo} />
      ))}
    </View>
  );

const styles = StyleSheet.create({
  // As many as have room.
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    height: SIZE,
    overflow: 'hidden',
    gap: space.s,
    marginTop: space.s,
  },
  photo: { width: SIZE, height: SIZE, borderRadius: radius.s },
});
