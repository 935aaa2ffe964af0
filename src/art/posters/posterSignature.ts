import { failureOf } from '@/core/client/failure';
import { createStateStore } from '@/core/tools/createStateStore';

import { signatureProblem } from './posterRules';

interface SignatureState {
  /** As it stands in the field. */
  text: string;
  /** The key of a text, or the backend's own words. */
  problem: string | null;
  isChecking: boolean;
}

interface Helpers {
  /** Fails when the backend refuses the text. */
  check: (text: string) => Promise<void>;
  /** The one of the last poster. */
  last: () => Promise<string>;
}

/** What the traveller signs the posters of one scope with. */
export function createPosterSignature({ check, last }: Helpers) {
  const store = createStateStore<SignatureState>(
    { text: '', problem: null, isChecking: false },
    { name: 'posterSignature' },
  );
  let isTyped = false;
  let checking: Promise<boolean> = Promise.resolve(true);

  async function ask(text: string): Promise<boolean> {
    store.setState({ isChecking: true });
    // Without an answer there is nothing against it.
    const problem = await check(text).then(
      () => null,
      (error: unknown) => {
        const { kind, message } = failureOf(error);
        if (kind !== 'refused') return null;
        return message || 'trip_summary_generator.signature.error.invalid';
      },
    );
    if (store.state.text === text) store.setState({ problem });
    store.setState({ isChecking: false });
    return problem === null;
  }

  return {
    store,
    type(text: string): void {
      isTyped = true;
      store.setState({ text, problem: signatureProblem(text) });
    },
    /** Begins with what was saved, else with the last one used. */
    async begin(saved: string | undefined): Promise<void> {
      if (isTyped) return;
      const text = saved || store.state.text || (await last());
      if (!isTyped) store.setState({ text, problem: signatureProblem(text) });
    },
    /** Answers whether it may be printed. */
    check(): Promise<boolean> {
      const { text, problem } = store.state;
      if (problem) return Promise.resolve(false);
      checking = text.trim() ? ask(text) : Promise.resolve(true);
      return checking;
    },
    /** What belongs on a poster that is ordered now; null: what was there before. */
    async toPrint(): Promise<string | null> {
      await checking;
      const { text, problem } = store.state;
      return problem ? null : text.trim();
    },
  };
}
