/*
 * Runs one dictation at a time into a text field. `start` puts a record of the run into `running`
 * and loads the recogniser's code on demand; callbacks then compare their own record with the
 * current one before they touch anything. Ending, failing, cancelling and unmounting all clear
 * `running`, so whatever arrives late is ignored.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { appendDictation } from '@/hearing/words/joinText';
import { useAudioLanguage } from '@/hearing/speechLanguage';
import { useStopListeningOnBlur } from '@/hearing/turns/useStopListeningOnBlur';

import type { Dictation, DictationNote } from './dictate';
import { dictationTexts } from './dictationTexts';

interface Field {
  text: string;
  setText: (text: string) => void;
  /** Gets what was said, once its last word is in. */
  onSaid?: (text: string) => void;
  disabled?: boolean;
}

const IDLE = { phase: 'idle' as 'idle' | 'listening' | 'finishing', liveTail: '' };

/**
 * Speaking into a text field. What is heard stands after what was there, and a dictation that is
 * cancelled or fails leaves the field as it was.
 */
export function useDictation({ text, setText, onSaid, disabled = false }: Field) {
  const { speechLanguage } = useAudioLanguage();
  const [state, setState] = useState(IDLE);
  const [note, setNote] = useState<DictationNote>({});
  // `dictation` stays null until the import is through; `before` is the field's text at the start.
  const running = useRef<{ before: string; dictation: Dictation | null } | null>(null);
  // Callbacks made in `start` outlive that render, so they reach the newest setter through this
  // ref.
  const latest = useRef(setText);
  useEffect(() => void (latest.current = setText));
  useEffect(
    () => () => {
      // Unlike `cancel`, this doesn't put the old text back into the field.
      running.current?.dictation?.cancel();
      running.current = null;
    },
    [],
  );

  const isOver = (mine: typeof running.current) => running.current !== mine;
  const end = () => {
    running.current = null;
    setState(IDLE);
  };

  const finish = () => setState((now) => ({ ...now, phase: 'finishing' }));

  async function start(): Promise<void> {
    if (running.current || !speechLanguage) return;
    const mine = { before: text, dictation: null as Dictation | null };
    // Set before the import is awaited, so that a second press meanwhile returns at once.
    running.current = mine;
    // `said` holds everything heard so far, so it is joined to `before` and not to the field,
    // which would repeat earlier words.
    const write = (said: string) => latest.current(appendDictation(mine.before, said));
    setState({ ...IDLE, phase: 'listening' });
    setNote({});
    try {
      const { dictate } = await import('./dictate');
      // Cancelled while loading: listening must not begin.
      if (isOver(mine)) return;
      mine.dictation = dictate(speechLanguage, {
        onText(said, liveTail) {
          if (isOver(mine)) return;
          write(said);
          setState((now) => ({ ...now, liveTail }));
        },
        onHeard: () => !isOver(mine) && finish(),
        onEnd({ text: said, ...told }) {
          if (isOver(mine)) return;
          // Clears the run before `onSaid` is called.
          end();
          write(said);
          setNote(told);
          onSaid?.(said);
        },
      });
    } catch {
      if (isOver(mine)) return;
      end();
      setNote({ error: dictationTexts.t('audio.start_error') });
    }
  }

  function stop(): void {
    // It has not begun to listen yet.
    if (!running.current?.dictation) return cancel();
    finish();
    running.current.dictation.stop();
  }

  function cancel(): void {
    const mine = running.current;
    if (!mine) return;
    mine.dictation?.cancel();
    end();
    latest.current(mine.before);
  }

  // What was said until the field closed or was left counts.
  const mustStop = disabled && state.phase === 'listening';
  // Calls the current `stop` without making it a dependency of the effect.
  const stopNow = useEffectEvent(stop);
  useEffect(() => {
    if (mustStop) stopNow();
  }, [mustStop]);
  useStopListeningOnBlur(stop);

  return {
    ...state,
    ...note,
    ready: !!speechLanguage && !disabled,
    start,
    stop,
    cancel,
    forgetNote: () => setNote({}),
  };
}
