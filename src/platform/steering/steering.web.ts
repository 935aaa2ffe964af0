/** What a person or a test can do to the phone that the browser form stands in for, as `globalThis.phone`. */
import { backendUrl } from '../app/backendUrl';
import { shareWithApp } from '../app/launchLinks.web';
import type { SharedItem } from '../app/launchLinks.types';
import {
  browserPhone,
  type AssistantWorks,
  type NetworkMode,
  type PhonePosition,
  type PhoneRoom,
  type SentPush,
  type SpeechPacks,
  type Spoken,
} from '../browser/browserPhone';
import { clock } from '../clock/clock';
import { scriptedVoice } from '../hearing/browserVoice';
import { scriptedAnswers, type ScriptedAnswer } from '../languageModel/scriptedAnswers';
import { driveAlong, type TrackPoint } from '../location/driveAlong';
import { noticeBoard } from '../notices/noticeBoard';
import type { Notice } from '../notices/notices.types';
import { scriptedReadings, type ScriptedReading } from '../reading/scriptedReading';

const steering = {
  /** Where the app's backend is: under "npm run dev" the page comes from somewhere else. */
  backend: (): string => backendUrl,
  network(mode: NetworkMode): void {
    browserPhone.keep('network', mode);
    browserPhone.tell('network', mode);
  },
  /**
   * Whether other phones on the same Wi-Fi are in reach. That needs no internet, so `network` changes
   * nothing about it.
   */
  localNetwork(on: boolean): void {
    browserPhone.now.isNearOthers = on;
    browserPhone.tell('localNetwork', on);
  },
  position(position: PhonePosition | null): void {
    browserPhone.keep('position', position);
    browserPhone.tell('position', position);
  },
  /** Travels along a track, `pace` times as fast as the world outside. Ends with its last point. */
  drive: (track: TrackPoint[], pace = 1): Promise<void> =>
    driveAlong(track, pace, (at) => steering.position(at)),
  /** A link that another app opens. With `launch` the app starts anew from it. */
  link(address: string, { launch = false } = {}): void {
    if (!launch) return browserPhone.tell('link', address);
    sessionStorage.setItem('phone_launch_link', address);
    location.href = '/?frame=none';
  },
  /**
   * What another app shares with this one: a text, an address, or files, as in
   * `{ files: [{ path: '/pictures/place/1.png', fileName: 'a.png', mimeType: 'image/png' }] }`.
   */
  share(item: string | SharedItem): void {
    if (typeof item === 'string') return shareWithApp({ text: item });
    const at = (path: string) => new URL(path, backendUrl).href;
    const files = item.files?.map((file) => ({ ...file, path: at(file.path) }));
    shareWithApp({ ...item, files });
  },
  /** The page, as HTML, that the app finds wherever it reads one unseen: a social page, say. */
  webPage: (html: string | null): void => void (browserPhone.now.webPage = html),
  /** What a code says that the camera sees now. */
  scan: (text: string): void => browserPhone.tell('scanned', text),
  active: (on: boolean): void => browserPhone.tell('active', on),
  /** A notification with the backend's data, tapped or not. Answers whether the phone shows it. */
  push: (data: SentPush['data'], { tapped = false } = {}): boolean =>
    browserPhone.sendPush({ data, tapped }),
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
  hear: scriptedVoice.say,
  /**
   * What the assistant on the phone says next, or its failure, in place of its own words. What it has
   * only to sort or to fill in is done as ever.
   */
  answer: (answer: ScriptedAnswer): void => void scriptedAnswers.push(answer),
  /**
   * What the next photo is read as, whatever it shows: "Train\tTo\nIC 521\tPorto", or what goes wrong,
   * as in `{ error: 'Waiting for the text model to be downloaded' }`.
   */
  readPhoto: (reading: ScriptedReading): void => void scriptedReadings.push(reading),
  /** Whether the assistant on the phone answers well, slowly, or fails each time. */
  assistant: (works: AssistantWorks): void => browserPhone.keep('assistant', works),
  /** What the app has said aloud so far. */
  spoken: (): Spoken[] => [...browserPhone.spoken],
  /** The phone's own voice doesn't come to the end of what it says, so that one can interrupt it. */
  holdSpeech: (on: boolean): void => void (browserPhone.now.isSpeechHeld = on),
  /** Whether the phone rings, or is silent. */
  ring(on: boolean): void {
    browserPhone.keep('rings', on);
    browserPhone.tell('rings', on);
  },
  /** How much memory and free storage the phone has. */
  room: (room: PhoneRoom): void => browserPhone.keep('room', room),
  allowMicrophone: (on: boolean): void => browserPhone.keep('microphone', on),
  /** Languages that the phone's own recogniser offers or has for use without a network. */
  speechPacks: (packs: SpeechPacks): void => browserPhone.keep('speech_packs', packs),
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
