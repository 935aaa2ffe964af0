/** A Wi-Fi that connects phones with each other, perhaps without the internet. */
export interface LocalWifi {
  /** Asks the phone to join it by name. The traveller may have to agree. */
  join(name: string, password?: string): Promise<'joined' | 'failed' | 'unavailable'>;
  /**
   * Whether connections that begin now go over Wi-Fi, also when that has no internet and the phone would
   * take mobile data. Those that stand stay where they are. To be repeated while nobody answers: a phone
   * that has lost its Wi-Fi clings to the lost one.
   */
  prefer(isPreferred: boolean): void;
  /** Leaves what was joined by name, and the choice to the phone. */
  release(): Promise<void>;
}
