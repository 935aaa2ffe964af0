import { workerCalls } from './workerCalls';

/** The speech engine in the browser: both hearing and speaking happen in it. Only the browser's adapters import this file. */
export const askSpeechWorker = workerCalls('/speechWorker.js');
