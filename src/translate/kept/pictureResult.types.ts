/** A translated photo as it is kept on the phone. */
export interface PictureTranslationResult {
  id: string;
  timestamp: number;
  /** Its own copy, or the photo itself where that couldn't be copied. */
  imageUri: string;
}
