import { browserPhone } from '../browser/browserPhone';
import { clock } from '../clock/clock';
import type { SystemVoice } from './systemVoice.types';
import { systemVoiceStandIn } from './systemVoiceStandIn';

const standIn = systemVoiceStandIn(
  ({ text, language, voice, rate }) => browserPhone.spoken.push({ text, language, voice, rate }),
  () => browserPhone.now.isSpeechHeld,
);

/** Browsers read their voices after the page has started, and some have none. */
const LIST_WAIT = 1000;

let listed: Promise<SpeechSynthesisVoice[]> | null = null;
const listVoices = () =>
  (listed ??= new Promise((done) => {
    const list = () => speechSynthesis.getVoices();
    if (!globalThis.speechSynthesis) return done([]);
    if (list().length) return done(list());
    const finish = () => done(list());
    speechSynthesis.addEventListener('voiceschanged', finish, { once: true });
    clock.after(LIST_WAIT, finish);
  }));

/** A program that drives the browser hears nothing, and a page that was never pressed may not speak. */
const hasVoices = async () => !navigator.webdriver && (await listVoices()).length > 0;

const withBrowser: SystemVoice = {
  voices: async () =>
    (await listVoices()).map(({ voiceURI, name, lang }) => ({
      identifier: voiceURI,
      name,
      language: lang,
      quality: 'Default',
    })),
  speak({ text, language, voice, rate, pitch, onStart }) {
    const utterance = new SpeechSynthesisUtterance(text);
    Object.assign(utterance, { rate, pitch });
    if (language) utterance.lang = language;
    utterance.voice =
      speechSynthesis.getVoices().find(({ voiceURI }) => voiceURI === voice) ?? null;
    browserPhone.spoken.push({ text, language, voice, rate });
    return new Promise((end, fail) => {
      utterance.onstart = () => onStart?.();
      utterance.onend = () => end('done');
      utterance.onerror = ({ error }) =>
        error === 'canceled' || error === 'interrupted' ? end('stopped') : fail(new Error(error));
      speechSynthesis.speak(utterance);
    });
  },
  async stop() {
    speechSynthesis.cancel();
    // What was paused would hold up whatever is said next.
    speechSynthesis.resume();
  },
  pause: async () => speechSynthesis.pause(),
  resume: async () => speechSynthesis.resume(),
  isSpeaking: async () => speechSynthesis.speaking,
};

const present = async () => ((await hasVoices()) ? withBrowser : standIn);
/** A stop also counts for what still waits for the list of voices. */
let stops = 0;

export const systemVoice: SystemVoice = {
  voices: async () => (await present()).voices(),
  async speak(utterance) {
    const before = stops;
    const voice = await present();
    return before === stops ? voice.speak(utterance) : 'stopped';
  },
  async stop() {
    stops++;
    await (await present()).stop();
  },
  pause: async () => (await present()).pause(),
  resume: async () => (await present()).resume(),
  isSpeaking: async () => (await present()).isSpeaking(),
};
