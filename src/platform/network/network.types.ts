/** What the phone itself says of its network. */
export interface PhoneNetwork {
  connected: boolean;
  /** Whether anybody answers through it. Null while the phone hasn't looked. */
  reachable: boolean | null;
  wifi: boolean;
  metered: boolean;
  wifiName: string | null;
}

export interface NetworkState {
  /** The phone is connected to something, such as the Wi-Fi of a hotel before its login page. */
  hasNetwork: boolean;
  /** Somebody answers out there. This is what most of the app wants to know. */
  online: boolean;
  wifi: boolean;
  metered: boolean;
  wifiName: string | null;
}

export interface Network {
  /** Until the phone has spoken, the app behaves as if it were online. */
  state(): NetworkState;
  /** Answers what ends it. */
  onChange(listener: (now: NetworkState, before: NetworkState) => unknown): () => void;
  /** The app's own calls know better than the phone whether they are answered. */
  learn(answered: boolean): void;
}
