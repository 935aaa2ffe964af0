import { radius, touch } from '@/core/ui/scale';
import { Picture } from '@/platform/pictures/pictures';

type Props = { uri: string | null | undefined; size?: number };

/** The photo of an earlier translation, or a stand-in where it is gone. */
export const HistoryThumbnail = ({ uri, size = touch }: Props) => (
  <Picture
    uri={uri}
    alt=""
    onError={() => console.warn('[HistoryThumbnail] Failed to load image:', uri)}
    style={{ width: size, height: size, borderRadius: radius.s }}
  />
);
