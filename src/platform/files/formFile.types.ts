export interface FormFile {
  /** The address of a file of the phone, or a data address. */
  uri: string;
  type: string;
  name: string;
}
