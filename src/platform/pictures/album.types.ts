/** The phone's own photo library, into which the app only puts things. */
export interface Album {
  /** Asks the traveller where the phone has to. */
  mayAdd(): Promise<boolean>;
  /** Copies a picture or a video into it, into the album of this name if one is given. */
  add(path: string, album?: string): Promise<void>;
}
