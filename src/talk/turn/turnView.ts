import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { createStateStore } from '@/core/tools/createStateStore';

import type { AudioCommandOptions, AudioCommandView } from './audioCommand.types';
import { audioCommandService } from './audioCommandService';
import { turnTexts } from './turnTexts';

export interface CommandTurnsOptions extends AudioCommandOptions {
  /** The phone is silent or on vibrate. */
  isSilent?: boolean;
}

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

/** What one screen shows of its requests, and what it has last handed over. */
export function createTurnView() {
  const store = createStateStore(atFirst, { name: 'CommandTurns' });
  const view = {
    store,
    show: store.setState,
    options: {} as CommandTurnsOptions,
    fail(error: unknown, otherwise: keyof typeof turnTexts.rows): void {
      view.options.onError?.(getNetworkErrorMessage(error, turnTexts.t(otherwise)));
    },
  };
  return view;
}

export type TurnView = ReturnType<typeof createTurnView>;
