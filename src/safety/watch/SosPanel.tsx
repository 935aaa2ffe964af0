/*
 * Draws the part of the sheet where a traveller calls for help, and picks its content from a
 * single state. Without a state there is the hold button with a hint below it; 'raised' swaps the
 * button for a row that takes the call back; in other states the outcome stands above the button.
 * Beginning the hold runs lookAgain, completing it runs call, and undoing goes through the events
 * that the parent hands in.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { SosHoldButton } from './SosHoldButton';
import { SosOutcome } from './SosOutcome';
import { sosTexts } from './sosTexts';
import { useCallForHelp } from './useCallForHelp';
import type { UsedPlace } from './useOwnPlace';
import type { WatchEvents } from './useWatchEvents';

type Props = {
  userId: number;
  place: UsedPlace;
  events: WatchEvents;
  isUnwatched: boolean;
  hasLink: boolean;
  /** An earlier call still stands. */
  isCallOpen: boolean;
};

/** The call for help, and what has become of it. */
export function SosPanel(props: Props) {
  const { userId, place, events, isUnwatched, hasLink, isCallOpen } = props;
  const t = useTexts(sosTexts);
  // Compared with userId further down: another account on this phone counts as signed out, just
  // like none at all.
  const { user } = useAuth();
  const { online } = useNetworkState();
  const { fix, lookAgain, call, ...own } = useCallForHelp(userId, place, events);
  // What this phone knows of its own call wins, and an earlier call only fills the gap. With
  // own.state undefined and isCallOpen true the state is 'open': the outcome shows, the hint goes,
  // and the button stays enabled for a new call.
  const state = own.state ?? (isCallOpen ? 'open' : undefined);
  // Whoever has the link may have begun to watch since an earlier sign.
  const isSure = !hasLink || events.lastCheckIn?.watchers === 0;
  // With a link but no check-in yet, watchers is undefined and not 0, so nothing is sure and the
  // "unheard" text is taken.
  const unheard = isSure ? 'sharing.sos_description_unwatched' : 'sharing.sos_description_unheard';
  const heard = online ? 'sharing.sos_description' : 'sharing.sos_description_offline';

  return (
    <View style={styles.panel}>
      {state && state !== 'raised' && (
        <ScrollView style={styles.outcome}>
          <SosOutcome
            state={state}
            watchers={events.sos?.watchers}
            isUnwatched={isUnwatched}
            isSignedOut={user?.id !== userId}
            fix={fix}
          />
        </ScrollView>
      )}
      {state === 'raised' ? (
        <View style={styles.undo} aria-live="assertive">
          <Text weight="bold" color="errorText" style={styles.words}>
            {t('sharing.sos_sending')}
          </Text>
          <Button
            kind="secondary"
            title={t('sharing.sos_undo')}
            onPress={() => void events.undoSos()}
          />
        </View>
      ) : (
        <SosHoldButton
          disabled={state === 'locating' || state === 'sending'}
          onBegin={lookAgain}
          onActivate={call}
        />
      )}
      {!state && (
        <Text size="caption" color="textSecondary" align="center">
          {t(isUnwatched ? unheard : heard)}
        </Text>
      )}
    </View>
  );
}

/**
 * Where height is short the outcome shrinks and scrolls, so that a long one doesn't push the
 * button out of sight.
 */
const styles = StyleSheet.create({
  panel: { flexShrink: 1, gap: space.m, paddingHorizontal: space.xl, paddingTop: space.m },
  outcome: { flexGrow: 0, flexShrink: 1 },
  undo: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 60 },
  words: { flex: 1 },
});
