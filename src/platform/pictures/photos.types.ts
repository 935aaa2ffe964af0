export interface PhonePhoto {
  uri: string;
  /** As the phone reports it, which may be wrong or 0. */
  width: number;
  height: number;
  /** What the camera has noted in the picture. */
  exif?: Record<string, unknown> | null;
}

/** In whole pixels. */
export interface Crop {
  originX: number;
  originY: number;
  width: number;
  height: number;
}

interface JpegRequest {
  from: string;
  /** Keeps only this part. */
  crop?: Crop;
  /** Scales this side, of what is left, to so many pixels, and the other with it. */
  resize?: { width: number } | { height: number };
  /** 0 to 1. */
  quality: number;
}

export interface Photos {
  /** Asks the traveller where the phone has to. */
  mayUseCamera(): Promise<boolean>;
  /** Empty when the traveller changes their mind. */
  take(): Promise<PhonePhoto[]>;
  /** In the order in which they were chosen. */
  choose(limit: number): Promise<PhonePhoto[]>;
  /** Writes a new file, which belongs to the caller. */
  toJpeg(request: JpegRequest): Promise<{ uri: string; width: number; height: number }>;
}
