/*
 * Shows a button that turns the alerts of a watched trip on or off, and beneath it the reason when
 * that failed. Whether they are on is read from the trip, not from state of its own: a press asks
 * the backend and then patches the trip, which draws the button anew. Only the wait and the
 * problem are kept in the component.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ensureAccount } from '@/account/signIn/useEnsureAccount';
import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { setWatching } from '@/safety/watch/watchApi';
import { watchTexts } from '@/safety/watch/watchTexts';

import type { Overview } from '../overview/overview.types';

/** Has the watcher told of each sign, the calls for help among them. It takes no account but a guest's. */
export function AlertsButton({ page: { trip, patch } }: { page: Overview }) {
  const t = useTexts(watchTexts);
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  const isWatching = !!trip.watch_over_me_watching;
  const token = trip.watch_over_me_share_token;

  async function press(): Promise<void> {
    // Without a share token there is nothing to address, and the press ends before the button
    // turns busy.
    if (!token) return;
    setBusy(true);
    setProblem(null);
    try {
      // Whoever ends up without an account leaves quietly, with no problem shown. The finally
      // below still runs and frees the button.
      if (!(await ensureAccount())) return;
      // The trip takes the value that setWatching resolves to, not the one wished for. If the call
      // throws, patch isn't reached and the button keeps its old look.
      patch({ watch_over_me_watching: await setWatching(token, !isWatching) });
    } catch (error) {
      // A full list of watchers is told apart by its message, as trying again wouldn't help as it
      // may with a network error.
      const isFull = failureOf(error).message === 'watcher_limit_reached';
      setProblem(isFull ? t('sharing.watch_limit_reached') : getNetworkErrorMessage(error));
    } finally {
      setBusy(false);
    }
  }

  return (
    <View style={styles.alerts}>
      <Button
        wide
        kind={isWatching ? 'secondary' : 'primary'}
        icon={isWatching ? 'check-circle' : 'bell'}
        title={t(isWatching ? 'sharing.watch_watching' : 'sharing.watch_receive_updates')}
        busy={busy}
        onPress={() => void press()}
      />
      {problem && (
        <Text size="small" color="errorText" align="center">
          {problem}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ alerts: { gap: space.s } });
