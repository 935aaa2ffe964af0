import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { useAIConsent } from '@/core/session/useAIConsent';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';

import { type ConciergeAddress, readConciergeAddress } from './conciergeAddress';
import { ConciergeForm } from './ConciergeForm';
import { conciergeTexts } from './conciergeTexts';
import { createConcierge } from './createConcierge';
import { RunResult } from './RunResult';
import { RunSteps } from './RunSteps';

/** A trip from words in one go: planned, with offers, and with its prices tracked. */
export function TripConciergeScreen({ address }: { address: ConciergeAddress }) {
  const t = useTexts(conciergeTexts, commonTexts);
  const [concierge] = useState(createConcierge);
  const { run, isStarting, problem, isSlow } = useStore(concierge.store);
  const [initial] = useState(() => readConciergeAddress(address));
  const { isLoading } = useAuth();
  const consent = useAIConsent();

  // Whoever wrote the link may not be who reads it: nothing leaves the phone before the consent.
  function start(values: typeof initial, isFromLink = false): void {
    const go = () => void concierge.start(values, isFromLink);
    if (consent.requireConsent(go)) go();
  }

  const isReady = !isLoading && !consent.isLoading;
  const hasBegun = useRef(false);
  // Only once: the account that is made for the trip has a consent of its own to be looked up.
  const autostart = useEffectEvent(() => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    start(initial, true);
  });
  const isAsked = address.autostart === '1' && !!initial.query;
  useEffect(() => {
    if (isAsked && isReady) autostart();
  }, [isAsked, isReady]);
  useEffect(() => concierge.leave, [concierge]);

  return (
    <Screen title={t('trip_concierge.title')} back={() => router.backOr('/(tabs)/plan')}>
      <View style={styles.page}>
        {run ? (
          <>
            {run.status === 'failed' && (
              <ErrorNotice
                text={run.error_message || t('trip_concierge.failed_title')}
                onRetry={concierge.reset}
              />
            )}
            {run.status === 'completed' && <RunResult run={run} />}
            <RunSteps run={run} />
            {isSlow && (
              <Banner text={t('trip_concierge.taking_longer')}>
                <Button
                  small
                  icon="refresh"
                  title={t('trip_concierge.check_again')}
                  onPress={() => void concierge.lookAgain()}
                />
              </Banner>
            )}
          </>
        ) : (
          <>
            <Text color="textSecondary">{t('trip_concierge.subtitle')}</Text>
            <ConciergeForm initial={initial} busy={isStarting} problem={problem} onSubmit={start} />
          </>
        )}
      </View>
      <ConsentSheet consent={consent} />
    </Screen>
  );
}

const styles = StyleSheet.create({ page: { gap: space.l } });
