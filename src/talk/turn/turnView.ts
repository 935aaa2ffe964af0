/*
 * Keeps the store of what is shown together with the current settings and listener in one mutable
 * object. Both start empty, so settings read as undefined and listener calls need `?.` until real
 * ones are set.
 */
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { createStateStore } from '@/core/tools/createStateStore';

import type { AudioCommandView, TurnListener, TurnSettings } from './audioCommand.types';
import { audioCommandService } from './audioCommandService';
import { turnTexts } from './turnTexts';

const atFirst = (): Omit<AudioCommandView, 'state'> => ({
  routingMode: audioCommandService.getLastRoutingMode(),
  hasPermission: false,
  lastResult: null,
  partialText: '',
  partialPending: '',
  languageCorrection: null,
  answerPart: null,
  isSpeakingAnswer: false,
});

/** What is shown of the turns, what they have to know, and who is told of them. */
export function createTurnView() {
  const store = createStateStore(atFirst, { name: 'CommandTurns' });
  const view = {
    store,
    show: store.setState,
    settings: {} as TurnSettings,
    listener: {} as TurnListener,
    // Tells the listener only. The store stays as it is, so `run` clears the unfinished answer
    // itself before calling this.
    fail(error: unknown, otherwise: keyof typeof turnTexts.rows): void {
      view.listener.onError?.(getNetworkErrorMessage(error, turnTexts.t(otherwise)));
    },
  };
  return view;
}

export type TurnView = ReturnType<typeof createTurnView>;
