/** Width to height: 9 to 16, 1 to 1, 16 to 9. */
export type AspectRatio = 'portrait' | 'cinematic' | 'landscape';

export type PaintingStatus = 'pending' | 'processing' | 'completed' | 'failed';

/** Degrees. */
export interface MapBounds {
  ne_lat: number;
  ne_lng: number;
  sw_lat: number;
  sw_lng: number;
}

/** The map of a trip or of one day, painted in a style. */
export interface StyledMap {
  id: number;
  /** A key of the app's map styles. */
  style: string;
  status: PaintingStatus;
  /** Once it is completed. */
  image_url?: string | null;
  thumbnail_url?: string | null;
  /** None: portrait. */
  aspect_ratio?: AspectRatio | null;
  /** What the picture covers. */
  cropped_bounds?: MapBounds | null;
  /** In place of `cropped_bounds`. */
  map_bounds?: MapBounds | null;
  /** Around the picture, where it doesn't reach the edge. */
  edge_color?: string | null;
  /** The trip has other stops by now. */
  stops_changed?: boolean;
  dimensions?: { width: number; height: number } | null;
  error_message?: string | null;
}

/** How many pictures an account may have painted a month, maps and portraits together. */
export interface StyledImageQuota {
  /** None or 0: not counted. */
  monthly_limit?: number | null;
  remaining?: number | null;
  quota_exceeded?: boolean;
  at_half_limit?: boolean;
}

export interface StyledMapsAnswer {
  styled_maps?: StyledMap[] | null;
  quota_info?: StyledImageQuota | null;
  /** When it names any, it alone says what is unlocked. */
  unlocked_styles?: string[] | null;
}

/** The traveller's photo, painted in a style. */
export interface StyledAvatar {
  id: number;
  /** A key of the app's avatar styles. */
  style: string;
  status: PaintingStatus;
  image_url?: string | null;
  thumbnail_url?: string | null;
  /** The one that the account shows. */
  is_primary: boolean;
}

export interface StyledAvatarsAnswer {
  styled_avatars?: StyledAvatar[] | null;
  quota_info?: StyledImageQuota | null;
}
