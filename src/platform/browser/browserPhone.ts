/**
 * The phone that the browser form stands in for, as its adapters find it. `steering` changes it. Only
 * these two import this file.
 */
export type NetworkMode =
  | 'wifi'
  | 'mobile'
  | 'offline'
  /** Nothing answers, and calls hang. */
  | 'wifi without internet'
  /** Every call is answered by somebody else's page. */
  | 'wifi with a login page';
export type PhonePosition = {
  latitude: number;
  longitude: number;
  accuracy?: number;
  speed?: number;
  course?: number;
};

export type SentPush = { data: Record<string, unknown>; tapped: boolean };

/** What the app has said aloud. */
export type Spoken = { text: string; language?: string; voice?: string; rate: number };

/** In GiB. What is missing is as the browser tells it. */
export type PhoneRoom = { memory?: number; storage?: number };

/** How the assistant's model on the phone does. */
export type AssistantWorks = 'well' | 'slow' | 'failing';

export type SpeechPacks = { offered: string[]; installed: string[] };

type Events = {
  network: NetworkMode;
  localNetwork: boolean;
  position: PhonePosition | null;
  link: string;
  scanned: string;
  active: boolean;
  rings: boolean;
};

/** What survives a reload, so that an app can be started without a network. */
interface Kept {
  network: NetworkMode;
  position: PhonePosition | null;
  microphone: boolean;
  speech_packs: SpeechPacks;
  rings: boolean;
  room: PhoneRoom;
  assistant: AssistantWorks;
}

const kept = <Name extends keyof Kept>(name: Name): Kept[Name] | null =>
  JSON.parse(localStorage.getItem(`phone_${name}`) ?? 'null');

const listeners = new Map<keyof Events, Set<(value: never) => void>>();
const waitingPushes: SentPush[] = [];
let showPush: ((push: SentPush) => boolean) | null = null;

export const browserPhone = {
  on<K extends keyof Events>(event: K, listener: (value: Events[K]) => void): () => void {
    const group = listeners.get(event) ?? new Set();
    listeners.set(event, group.add(listener));
    return () => void group.delete(listener);
  },
  tell<K extends keyof Events>(event: K, value: Events[K]): void {
    listeners.get(event)?.forEach((listener) => (listener as (value: Events[K]) => void)(value));
  },
  keep: <Name extends keyof Kept>(name: Name, value: Kept[Name]): void =>
    localStorage.setItem(`phone_${name}`, JSON.stringify(value)),
  /** What ends with the page. */
  now: { isNearOthers: true, isSpeechHeld: false, webPage: null as string | null },
  /** What the app has said aloud so far. */
  spoken: [] as Spoken[],

  networkMode: (): NetworkMode => kept('network') ?? 'wifi',
  reachesInternet: (): boolean => ['wifi', 'mobile'].includes(browserPhone.networkMode()),
  position: (): PhonePosition | null => kept('position'),
  assistantWorks: (): AssistantWorks => kept('assistant') ?? 'well',
  room: (): PhoneRoom => kept('room') ?? {},
  rings: (): boolean => kept('rings') ?? true,
  mayListen: (): boolean => kept('microphone') ?? true,
  speechPacks: (): SpeechPacks => kept('speech_packs') ?? { offered: [], installed: [] },
  takeLaunchLink(): string | null {
    const link = sessionStorage.getItem('phone_launch_link');
    sessionStorage.removeItem('phone_launch_link');
    return link;
  },
  /** What arrived before is handed over at once, as a tap that started the app would be. */
  receivePushes(receive: (push: SentPush) => boolean): void {
    showPush = receive;
    waitingPushes.splice(0).forEach(receive);
  },
  /** Answers whether the phone shows it. */
  sendPush(push: SentPush): boolean {
    if (showPush) return showPush(push);
    waitingPushes.push(push);
    return true;
  },
};
