// The phone's own voice, its recogniser of speech, and short sounds.
import { granted } from './granted.mjs';
import { createVoiceEngine } from './voiceEngine.mjs';

const LANGUAGES = ['en-US', 'pt-PT', 'de-DE', 'es-ES', 'ar-XA'];
const LONGEST = 4000;

function createVoice({ sender, timers }, say) {
  const says = sender('ExpoSpeech');
  // The first in the queue is the one being spoken, and its `timer` is the sign of that.
  const queue = [];
  const next = () => {
    const [one] = queue;
    // Each `speak` sets off its own `next`. With two texts queued at once, the second call stops
    // here, and the second text starts when the first is done, 150 ms later.
    if (!one || one.timer) return;
    says('Exponent.speakingStarted', { id: one.id });
    say(one.said);
    one.timer = timers.setTimeout(() => {
      queue.shift();
      says('Exponent.speakingDone', { id: one.id });
      next();
    }, 150);
  };
  return {
    maxSpeechInputLength: LONGEST,
    speak(id, text, { language, voice, rate = 1 }) {
      if (text.length > LONGEST) throw new Error('Speech input text is too long!');
      queue.push({ id, said: { text, language, voice, rate } });
      // The delay lets `speak` return before the app hears that speaking started.
      timers.setTimeout(next, 2);
    },
    stop() {
      // Emptying the queue first leaves nothing for a `next` still to come. Texts that had not
      // begun are told as stopped too.
      for (const { id, timer } of queue.splice(0)) {
        timers.clearTimeout(timer);
        says('Exponent.speakingStopped', { id });
      }
    },
    getVoices: () =>
      LANGUAGES.map((language) => {
        const name = `${language}-x`;
        return { identifier: name, name, quality: 'Enhanced', language };
      }),
  };
}

function createEar({ network, sender, tell, timers }) {
  const hears = sender('ExpoSpeechRecognition');
  const fails = (error) => hears('error', { error, message: error, code: -1 });
  const waiting = [];
  // The options of the session that listens, or null. Each `start` makes a new object, so timers
  // can compare it with `mine` to see whether their session is still the current one.
  let ear = null;

  const end = () =>
    // Is told also when nothing was going on.
    timers.setTimeout(() => {
      ear = null;
      hears('audioend', { uri: null });
      hears('end', null);
    }, 1);
  const heard = (transcript, confidence, isFinal) =>
    hears('result', { results: [{ transcript, confidence, segments: [] }], isFinal });
  // Called when something is said and when a session opens, and takes at most one saying. What is
  // said too early stays in `waiting`.
  function listen() {
    if (!ear || !waiting.length) return;
    const mine = ear;
    // It sends what it hears to its maker.
    const said = network.isOnline() ? waiting.shift() : { error: 'network' };
    if (said.error) {
      fails(said.error);
      return end();
    }
    hears('speechstart', null);
    // The first guess is two words long: "where is the station" is first heard as "where is".
    if (mine.interimResults) heard(said.split(' ').slice(0, 2).join(' '), 0, false);
    timers.setTimeout(() => {
      // If the session ended or was replaced within the 60 ms, its result is dropped.
      if (ear !== mine) return;
      heard(said, 0.9, true);
      // A continuous session stays open after a result, unless `stop` was called meanwhile.
      if (!mine.continuous || mine.isStopping) end();
    }, 60);
  }
  const ExpoSpeechRecognition = {
    getPermissionsAsync: granted,
    requestPermissionsAsync: granted,
    start(options) {
      timers.setTimeout(() => {
        // One that still listens falls silent without a word.
        ear = { ...options };
        hears('audiostart', { uri: null });
        timers.setTimeout(listen, 30);
      }, 1);
    },
    stop() {
      const mine = ear;
      if (!mine) return;
      mine.isStopping = true;
      // The 200 ms outlast the 60 ms of a result on its way. That result ends the session first,
      // and only true silence becomes "no-speech".
      timers.setTimeout(() => {
        if (ear !== mine) return;
        fails('no-speech');
        end();
      }, 200);
    },
    abort() {
      fails('aborted');
      end();
    },
    getSpeechRecognitionServices: () => ['com.google.android.tts'],
  };
  const steering = {
    /** What is said to the phone now or as soon as it listens, or what goes wrong: `{ error }`. */
    hear(said) {
      tell('hears', JSON.stringify(said));
      waiting.push(said);
      listen();
    },
  };
  return { ExpoSpeechRecognition, steering };
}

export default function speech(world) {
  // Both voices, the phone's and the downloaded ones, report through `say`, so this list keeps the
  // order in which texts began across the two.
  const spoken = [];
  const say = (said) => {
    spoken.push(said);
    world.tell('says', said.text);
  };
  const ear = createEar(world);
  const AudioPlayer = {
    isLoaded: () => true,
    play() {
      const tell = () => this.emit('playbackStatusUpdate', { didJustFinish: true });
      world.timers.setTimeout(tell, 100);
    },
  };
  return {
    steering: { spoken: () => [...spoken], ...ear.steering },
    turbo: { SherpaOnnx: createVoiceEngine(world, say) },
    expo: {
      ExpoSpeech: createVoice(world, say),
      ExpoSpeechRecognition: ear.ExpoSpeechRecognition,
      ExpoAudio: { __classes: { AudioPlayer } },
    },
  };
}
