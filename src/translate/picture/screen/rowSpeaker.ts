import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { silence, speakText } from '@/translate/lines/speakText';

/** Reads the texts of a photo aloud, one at a time. */
export function createRowSpeaker() {
  const store = createStateStore<{ row: number | null }>({ row: null });
  const speeches = latest();

  function stop(): void {
    if (store.state.row === null) return;
    speeches.cancel();
    store.setState({ row: null });
    silence();
  }

  /** A row that is being read falls silent. */
  async function toggle(row: number, text: string, language: string): Promise<void> {
    if (store.state.row === row) return stop();
    const isNewest = speeches.begin();
    store.setState({ row });
    try {
      await speakText(text, language);
    } catch (error) {
      console.warn('[PictureTranslate] Speech failed:', error);
    }
    if (isNewest()) store.setState({ row: null });
  }

  return { store, stop, toggle };
}
