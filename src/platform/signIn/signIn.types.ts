/** What came of asking a provider's app who the traveller is. */
export type ProviderAnswer =
  | { proof: string | null; state?: string }
  | { stopped: 'cancelled' | 'denied' | 'inProgress' | 'noPlayServices' };

export interface ProviderApps {
  /** Who made the phone. Empty when it doesn't say. */
  maker: () => { manufacturer: string; brand: string };
  hasPlayServices: () => Promise<boolean>;
  /** Gives an id token. */
  askGoogle: (webClientId: string | undefined) => Promise<ProviderAnswer>;
  /** Whether the WeChat app can be asked. */
  hasWeChat: (appId: string, universalLink: string) => Promise<boolean>;
  /** Gives an authorization code, with the `state` as WeChat sends it back. */
  askWeChat: (state: string) => Promise<ProviderAnswer>;
}
