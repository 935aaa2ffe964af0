import { modelManager } from './modelManager';

/** Runs whenever there is an assistant on this phone after there was none. Answers what ends that. */
export function whenAssistantComes(run: () => void): () => void {
  let wasThere = modelManager.isReady();
  return modelManager.onStateChange(() => {
    const comes = modelManager.isReady() && !wasThere;
    wasThere = modelManager.isReady();
    if (comes) run();
  });
}
