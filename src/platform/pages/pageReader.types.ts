/** Reads one page of the web at a time, unseen. */
export interface PageReader {
  /**
   * What the script says of the page, as JSON, once the page has had time to write its text. Ends what
   * was still being read.
   */
  read(address: string, script: string): Promise<string>;
  /** What is being read then fails. */
  stop(): Promise<void>;
}
