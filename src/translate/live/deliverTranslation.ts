import type { TranslationTurn } from '../kept/liveSession.types';
import { hooks } from './hooks';
import { liveState } from './liveState';
import { liveVoice } from './liveVoice';

export type TurnOutput = 'phone' | 'watch';

/** `spoken` is what could be translated of the turn. Ends when it was heard. */
export async function deliverTranslation(
  turn: TranslationTurn,
  spoken: string,
  output: TurnOutput,
): Promise<void> {
  if (output === 'watch') return hooks.watch.call(turn);
  if (!spoken || liveState.state.ttsMuted) return;
  if (!hooks.isSilent.call()) liveState.setState({ turnState: 'speaking' });
  liveVoice.begin(turn.targetLanguage).end(spoken);
  await liveVoice.afterSpeech();
}
