export interface NetworkState {
  connected: boolean;
  /** Null while nobody has looked. */
  reachable: boolean | null;
  wifi: boolean;
  metered: boolean;
  wifiName: string | null;
}

export interface Network {
  state(): Promise<NetworkState>;
  /** Calls the listener with the present state too, soon after it was added. */
  onChange(listener: (state: NetworkState) => void): () => void;
}
