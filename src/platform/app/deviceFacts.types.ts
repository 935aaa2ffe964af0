export interface DeviceFacts {
  /** All of the phone's memory; null when it doesn't tell. */
  memoryGiB(): number | null;
  /** Of Android, such as 33; null elsewhere. */
  apiLevel(): number | null;
}
