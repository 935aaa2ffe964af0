import type { Utterance } from './systemVoice.types';
import { systemVoiceStandIn } from './systemVoiceStandIn';

/** For tests: what the phone was told to say, in order. */
export const utterances: Utterance[] = [];

export const systemVoice = systemVoiceStandIn((utterance) => void utterances.push(utterance));
