import { createStateStore } from '@/core/tools/createStateStore';

import type { GuideSpeaker } from './guideSpeaker';

interface GuideState {
  /** The key of the stop that it is about. */
  place: string | null;
  isSpeaking: boolean;
  /** The assistant goes on writing. */
  isWriting: boolean;
  /** The texts are read, since the assistant couldn't tell. */
  readsInstead: boolean;
  sentences: string[];
  /** How many of them were heard. */
  heard: number;
}

const QUIET: GuideState = {
  place: null,
  isSpeaking: false,
  isWriting: false,
  readsInstead: false,
  sentences: [],
  heard: 0,
};

/** One guide speaks in the whole app. */
export const guideState = createStateStore(QUIET, { name: 'PlaceGuide' });
let speaker: GuideSpeaker | null = null;

/** The guide about one place takes the turn. Answers what changes the state while it has it. */
export function beginGuide(place: string | null, mine: GuideSpeaker, isWriting: boolean) {
  speaker?.stop();
  speaker = mine;
  guideState.replaceState({ ...QUIET, place, isSpeaking: true, isWriting });
  return (change: Partial<GuideState>): void => {
    if (speaker === mine) guideState.setState(change);
  };
}

/** Its text stays to be read. Where another place speaks, nothing happens. */
export async function stopGuide(place: string | null): Promise<void> {
  const { isSpeaking, place: present } = guideState.state;
  if (!isSpeaking || place !== present) return;
  speaker?.stop();
  speaker = null;
  guideState.setState({ isSpeaking: false, isWriting: false });
}

/** What was told of a place is read, and another guide can be chosen. */
export function forgetGuide(place: string | null): void {
  const { isSpeaking, place: present } = guideState.state;
  if (!isSpeaking && place === present) guideState.replaceState(QUIET);
}
