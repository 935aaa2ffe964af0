/*
 * Shows a button that asks the backend for a corrected name and then polls the destination until
 * it is marked as corrected. `state` leads from idle to pending and on to fixed, where the button
 * vanishes, or back to idle after a failure or too many questions. `onFixed` is called from
 * `finish` alone, either by the poll or by the first answer.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { usePolling } from '@/core/tools/usePolling';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripStop } from '@/records/trip';
import { destinationIdOf } from '@/trips/facts/stopKey';

import { nameFixTexts } from './nameFixTexts';

const ASK_MS = 2000;
/**
 * At 2000 ms between them, five questions make a wait of roughly ten seconds.
 */
const MOST_QUESTIONS = 5;

interface Fixed {
  name?: string | null;
  name_corrected?: boolean;
}
type Problem = 'fix_translation.failed' | 'fix_translation.rate_limited';

interface Props {
  stop: TripStop;
  /** Hears the official name, once. */
  onFixed: (name: string) => void;
}

/** Has a badly translated name replaced. The backend works it out while the traveller reads on. */
export function FixNameButton({ stop, onFixed }: Props) {
  const t = useTexts(nameFixTexts);
  const locale = useLocale();
  const id = destinationIdOf(stop);
  const [state, setState] = useState<'idle' | 'pending' | 'fixed'>('idle');
  const [problem, setProblem] = useState<Problem | null>(null);

  // An empty name falls back to the one that the stop already has.
  const finish = (name: string | null | undefined) => {
    setState('fixed');
    onFixed(name || stop.name || '');
  };
  const { start } = usePolling<Fixed>({
    interval: ASK_MS,
    maxAttempts: MOST_QUESTIONS,
    pollFn: () => apiFetchJSON(`${apiPath`/destinations/${id!}`}.json?locale=${locale}`),
    // The flag ends the polling, not a changed name, since the official name may equal the old
    // one.
    shouldStop({ name, name_corrected }) {
      if (name_corrected) finish(name);
      return !!name_corrected;
    },
    // A question that fails shows nothing to the traveller; the button stays busy.
    onError: () => undefined,
    // No error is shown when the answers run out: the button can simply be pressed again.
    onMaxAttempts: () => setState('idle'),
  });
  // Stands below the hooks, which have to run in the same order at each render. Past this line
  // `id` is set, which the `id!` in `ask` relies on.
  if (!id || !stop.can_fix_name || state === 'fixed') return null;

  async function ask(): Promise<void> {
    setState('pending');
    setProblem(null);
    try {
      const { status } = await apiFetchJSON<{ status?: string }>(
        apiPath`/destinations/${id!}/fix_translation`,
        repeatable('POST', { locale }),
      );
      if (status === 'already_corrected') return finish(stop.name);
      // Polling makes sense for a queued job alone; any other status is thrown into the `catch`
      // below and shown as a failure.
      if (status !== 'queued') throw new Error(`The name is "${status}"`);
      start();
    } catch (error) {
      // 429 is the HTTP status for too many requests, and gets words of its own.
      const isTooMuch = failureOf(error).status === 429;
      setProblem(isTooMuch ? 'fix_translation.rate_limited' : 'fix_translation.failed');
      setState('idle');
    }
  }
  return (
    <View style={styles.fix}>
      <Button
        small
        kind="secondary"
        icon="translate"
        title={t('fix_translation.button')}
        about={t('fix_translation.tooltip')}
        busy={state === 'pending'}
        onPress={() => void ask()}
        testID="fix-translation-button"
      />
      {problem && (
        <Text size="small" color="errorText" testID="fix-translation-error">
          {t(problem)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fix: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
});
