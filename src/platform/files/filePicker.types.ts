/** A copy that belongs to the app, which removes it when it has no more use for it. */
export interface PickedFile {
  uri: string;
  /** What the phone knows of it. */
  name: string | null;
  type: string | null;
  size: number | null;
}

/** Null when the traveller changes their mind. */
export interface FilePicker {
  chooseFile(types: readonly string[]): Promise<PickedFile | null>;
  /** As it was taken, without what the camera has noted in it. */
  choosePhoto(): Promise<PickedFile | null>;
  /** The same for several, in the order in which they were chosen. Empty for none. */
  choosePhotos(limit: number): Promise<PickedFile[]>;
}
