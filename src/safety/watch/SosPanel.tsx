import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { askForPlace } from './askForPlace';
import { SosHoldButton } from './SosHoldButton';
import { SosOutcome } from './SosOutcome';
import { sosTexts } from './sosTexts';
import type { UsedPlace } from './useOwnPlace';
import type { Fix } from './watchEvent';
import type { WatchEvents } from './useWatchEvents';
import type { WatchNews } from './watchNews';

type Props = { userId: number; place: UsedPlace; events: WatchEvents };

/** The call for help, and what has become of it. */
export function SosPanel({ userId, place, events }: Props) {
  const t = useTexts(sosTexts);
  const { user } = useAuth();
  /** Before it can be stored, somebody has to be signed in, and the phone to know where they are. */
  const [before, setBefore] = useState<'sending' | 'refused' | null>(null);
  const { sos } = events;
  const state: WatchNews['state'] | undefined = before ?? sos?.state;

  const looking = useRef<Promise<Fix | null>>(Promise.resolve(null));

  async function activate(): Promise<void> {
    const known = place.newestFix();
    setBefore(known ? null : 'sending');
    const fix = known ?? (await looking.current) ?? (await place.locate());
    const isPossible = !!fix && user?.id === userId;
    if (isPossible) {
      await events.raiseSos(fix);
      void looking.current.then((newer) => newer && events.moveSos(newer));
    } else if (!fix) askForPlace(place.allow);
    setBefore(isPossible ? null : 'refused');
  }

  return (
    <View style={styles.panel}>
      {state && state !== 'raised' && (
        <ScrollView style={styles.outcome}>
          <SosOutcome
            state={state}
            watchers={sos?.watchers}
            isSignedOut={user?.id !== userId}
            fix={place.fix}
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
          disabled={state === 'sending'}
          // They may have walked on since the sheet was opened.
          onBegin={() => void (looking.current = place.locate())}
          onActivate={() => void activate()}
        />
      )}
      {!state && (
        <Text size="caption" color="textSecondary" align="center">
          {t('sharing.sos_description')}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flexShrink: 1, gap: space.m, paddingHorizontal: space.xl, paddingTop: space.m },
  outcome: { flexGrow: 0, flexShrink: 1 },
  undo: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 60 },
  words: { flex: 1 },
});
