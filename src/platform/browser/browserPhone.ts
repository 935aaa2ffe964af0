/**
 * What a person or a test can do to the phone that the browser form stands in for, as
 * `globalThis.phone`. Only the browser's adapters import this file.
 */
import type { SharedItem } from '../app/launchLinks.types';
import { clock } from '../clock/clock';
import { driveAlong, type TrackPoint } from '../location/driveAlong';
import { noticeBoard } from '../notices/noticeBoard';
import type { Notice } from '../notices/notices.types';
import type { Said } from '../hearing/scriptedEar';
import type { ScriptedReading } from '../reading/scriptedReading';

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

type Notification = { data: Record<string, unknown>; tapped: boolean };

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
  shared: SharedItem;
  scanned: string;
  active: boolean;
  rings: boolean;
};

const NETWORK = 'phone_network';
const POSITION = 'phone_position';
const MICROPHONE = 'phone_microphone';
const SPEECH_PACKS = 'phone_speech_packs';
const RINGS = 'phone_rings';
const ROOM = 'phone_room';
const ASSISTANT = 'phone_assistant';
const listeners = new Map<keyof Events, Set<(value: never) => void>>();

function tell<K extends keyof Events>(event: K, value: Events[K]): void {
  listeners.get(event)?.forEach((listener) => (listener as (value: Events[K]) => void)(value));
}

const saved = <T>(key: string): T | null => JSON.parse(localStorage.getItem(key) ?? 'null');

const waitingPushes: Notification[] = [];
let showPush: ((push: Notification) => boolean) | null = null;
const unheard: Said[] = [];
const answers: Said[] = [];
const readings: ScriptedReading[] = [];
const spoken: Spoken[] = [];
let listen: ((said: Said) => void) | null = null;
let isSpeechHeld = false;
let isNearOthers = true;
let webPage: string | null = null;

export const browserPhone = {
  on<K extends keyof Events>(event: K, listener: (value: Events[K]) => void): () => void {
    const group = listeners.get(event) ?? new Set();
    listeners.set(event, group.add(listener as (value: never) => void));
    return () => void group.delete(listener as (value: never) => void);
  },
  /** Survives a reload, so that an app can be started without a network. */
  networkMode: (): NetworkMode => saved<NetworkMode>(NETWORK) ?? 'wifi',
  isNearOthers: (): boolean => isNearOthers,
  reachesInternet: (): boolean => ['wifi', 'mobile'].includes(browserPhone.networkMode()),
  position: (): PhonePosition | null => saved<PhonePosition>(POSITION),
  takeLaunchLink(): string | null {
    const link = sessionStorage.getItem('phone_launch_link');
    sessionStorage.removeItem('phone_launch_link');
    return link;
  },
  /** What arrived before is handed over at once, as a tap that started the app would be. */
  receivePushes(receive: (push: Notification) => boolean): void {
    showPush = receive;
    waitingPushes.splice(0).forEach(receive);
  },
  /** What was said before anybody listened is heard at once. */
  listen(hear: (said: Said) => void): void {
    listen = hear;
    unheard.splice(0).forEach(hear);
  },
  /** What the assistant on the phone is told to answer next, if anything. */
  nextAnswer: (): Said | undefined => answers.shift(),
  /** What the next photo is to be read as, if it isn't what it shows. */
  nextReading: (): ScriptedReading | undefined => readings.shift(),
  assistantWorks: (): AssistantWorks => saved<AssistantWorks>(ASSISTANT) ?? 'well',
  /** What stands at every address that the app reads unseen. */
  webPage: (): string | null => webPage,
  noteSpoken: (said: Spoken): void => void spoken.push(said),
  isSpeechHeld: (): boolean => isSpeechHeld,
  room: (): PhoneRoom => saved<PhoneRoom>(ROOM) ?? {},
  rings: (): boolean => saved<boolean>(RINGS) ?? true,
  mayListen: (): boolean => saved<boolean>(MICROPHONE) ?? true,
  speechPacks: (): SpeechPacks =>
    saved<SpeechPacks>(SPEECH_PACKS) ?? { offered: [], installed: [] },
  setSpeechPacks: (packs: SpeechPacks): void =>
    localStorage.setItem(SPEECH_PACKS, JSON.stringify(packs)),
};

const steering = {
  network(mode: NetworkMode): void {
    localStorage.setItem(NETWORK, JSON.stringify(mode));
    tell('network', mode);
  },
  /**
   * Whether other phones on the same Wi-Fi are in reach. That needs no internet, so `network` changes
   * nothing about it.
   */
  localNetwork(on: boolean): void {
    isNearOthers = on;
    tell('localNetwork', on);
  },
  position(position: PhonePosition | null): void {
    localStorage.setItem(POSITION, JSON.stringify(position));
    tell('position', position);
  },
  /** Travels along a track, `pace` times as fast as the world outside. Ends with its last point. */
  drive: (track: TrackPoint[], pace = 1): Promise<void> =>
    driveAlong(track, pace, (at) => steering.position(at)),
  /** A link that another app opens. With `launch` the app starts anew from it. */
  link(address: string, { launch = false } = {}): void {
    if (!launch) return tell('link', address);
    sessionStorage.setItem('phone_launch_link', address);
    location.href = '/?frame=none';
  },
  /**
   * What another app shares with this one: a text, an address, or files, as in
   * `{ files: [{ path: '/pictures/place/1.png', fileName: 'a.png', mimeType: 'image/png' }] }`.
   */
  share: (item: string | SharedItem): void =>
    tell('shared', typeof item === 'string' ? { text: item } : item),
  /** The page, as HTML, that the app finds wherever it reads one unseen: a social page, say. */
  webPage: (html: string | null): void => void (webPage = html),
  /** What a code says that the camera sees now. */
  scan: (text: string): void => tell('scanned', text),
  active: (on: boolean): void => tell('active', on),
  /** A notification with the backend's data, tapped or not. Answers whether the phone shows it. */
  push(data: Notification['data'], { tapped = false } = {}): boolean {
    if (showPush) return showPush({ data, tapped });
    waitingPushes.push({ data, tapped });
    return true;
  },
  /** What is armed on this phone and what it shows now. */
  notices() {
    const plain = ({ id, title, body, at }: Notice) => ({ id, title, body, at });
    const { waiting, shown } = noticeBoard;
    return { waiting: waiting().map(plain), shown: shown().map(plain) };
  },
  /** Shows an armed notice before its time. */
  ringNotice: noticeBoard.ring,
  pressNotice: (id: string, button?: string): void => noticeBoard.press(id, button),
  allowNotices: noticeBoard.allow,
  /** Whether notices ring to the minute, or some minutes late. */
  allowExactAlarms: noticeBoard.allowExact,
  /**
   * What the microphone hears now or, when it is off, next time: a sentence, or what goes wrong, as
   * in `{ error: 'no-speech' }`.
   */
  hear: (said: Said): void => (listen ? listen(said) : void unheard.push(said)),
  /**
   * What the assistant on the phone says next, or its failure, in place of its own words. What it has
   * only to sort or to fill in is done as ever.
   */
  answer: (said: Said): void => void answers.push(said),
  /**
   * What the next photo is read as, whatever it shows: "Train\tTo\nIC 521\tPorto", or what goes wrong,
   * as in `{ error: 'Waiting for the text model to be downloaded' }`.
   */
  readPhoto: (reading: ScriptedReading): void => void readings.push(reading),
  /** Whether the assistant on the phone answers well, slowly, or fails each time. */
  assistant: (works: AssistantWorks): void =>
    localStorage.setItem(ASSISTANT, JSON.stringify(works)),
  /** What the app has said aloud so far. */
  spoken: (): Spoken[] => [...spoken],
  /** The phone's own voice doesn't come to the end of what it says, so that one can interrupt it. */
  holdSpeech: (on: boolean): void => void (isSpeechHeld = on),
  /** Whether the phone rings, or is silent. */
  ring(on: boolean): void {
    localStorage.setItem(RINGS, JSON.stringify(on));
    tell('rings', on);
  },
  /** How much memory and free storage the phone has. */
  room: (room: PhoneRoom): void => localStorage.setItem(ROOM, JSON.stringify(room)),
  allowMicrophone: (on: boolean): void => localStorage.setItem(MICROPHONE, JSON.stringify(on)),
  /** Languages that the phone's own recogniser offers or has for use without a network. */
  speechPacks: browserPhone.setSpeechPacks,
  /** Moves the app's clock on; timers that fall due run on the way. */
  advance: (ms: number): Promise<void> => clock.advance(ms),
};

export type PhoneSteering = typeof steering;
(globalThis as { phone?: PhoneSteering }).phone = steering;

// Without a network only the app's own files arrive.
const ownFile = /^\/(_expo|assets|vendor)\//;
const send = globalThis.fetch.bind(globalThis);
globalThis.fetch = (input, init) => {
  const address = new URL(input instanceof Request ? input.url : String(input), location.href);
  const allowed =
    /^(blob|data):$/.test(address.protocol) ||
    (address.origin === location.origin && ownFile.test(address.pathname));
  if (allowed || browserPhone.reachesInternet()) return send(input, init);
  const mode = browserPhone.networkMode();
  if (mode === 'offline') return Promise.reject(new TypeError('Failed to fetch'));
  if (mode === 'wifi with a login page')
    return Promise.resolve(
      new Response('<h1>Welcome to our hotel</h1>', { headers: { 'Content-Type': 'text/html' } }),
    );
  const signal = init?.signal;
  return new Promise((_, fail) => {
    const end = () => fail(signal!.reason);
    if (signal?.aborted) end();
    signal?.addEventListener('abort', end);
  });
};
