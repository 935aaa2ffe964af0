/** What can be done with a video on the phone. Each answers a new file, which belongs to the caller. */
export interface Videos {
  /** Null where the phone can't make videos smaller. */
  compress:
    ((path: string, bitrate: number, onProgress: (part: number) => void) => Promise<string>) | null;
  /** One picture of it, as a JPEG. */
  pictureAt(path: string, ms: number, quality: number): Promise<string>;
}
