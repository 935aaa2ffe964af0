/*
 * Sends a package request to agencies and then tells how many it went to. A visitor without an
 * account is signed in as a guest first. The card moves from the offer to send, through a busy
 * button, to a result that replaces the button; a failure keeps the button, so the traveller can
 * try again.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { sendTravelRequest } from '@/agencies/client/packageCalls';
import type { PackageQuery } from '@/agencies/client/packageQuery';
import { failureOf } from '@/core/client/failure';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { travelRequestTexts } from './travelRequestTexts';

/** Hands the traveller's wishes to agencies, who answer with a plan. */
export function TravelRequestCard({ request }: { request: PackageQuery }) {
  const t = useTexts(travelRequestTexts);
  const { hasAccount, signInAsGuest } = useAuth();
  const flight = useSingleFlight();
  const [isSending, setSending] = useState(false);
  // null means not sent yet, 0 that the request was sent but reached nobody, and a higher number
  // how many it reached. Hence the check against null below, where a plain truth test would mix up
  // the first two.
  const [sent, setSent] = useState<number | null>(null);
  const [problem, setProblem] = useState<string | null>(null);

  // The whole run, sign-in included, goes through the one flight; isSending only makes the button
  // look busy.
  const send = () =>
    flight.run(async () => {
      setSending(true);
      // Takes away the notice of an earlier attempt before the new one starts.
      setProblem(null);
      try {
        // Must be finished before the request goes out. If it fails, nothing is sent and the catch
        // below reports it like a failed request.
        if (!hasAccount) await signInAsGuest();
        setSent(await sendTravelRequest(request));
      } catch (error) {
        const { status, message } = failureOf(error);
        // Only a 422 shows the message that came with the failure; any other status, or a 422 with
        // an empty message, gets the general text.
        setProblem((status === 422 && message) || t('package_search.request_failed'));
      } finally {
        // Runs after success and failure alike, so the button can't stay busy.
        setSending(false);
      }
    });

  // Missing and empty ages both lead to the text without children.
  const body = request.ages?.length
    ? 'package_search.request_body_children'
    : 'package_search.request_body';
  return (
    <Card style={styles.card}>
      <Text heading weight="bold">
        {t('package_search.request_title')}
      </Text>
      {sent === null ? (
        <>
          <Text color="textSecondary">{t(body)}</Text>
          {problem && <ErrorNotice text={problem} />}
          <Button
            wide
            kind="secondary"
            title={t('package_search.request_button')}
            busy={isSending}
            onPress={() => void send()}
          />
        </>
      ) : (
        <Text aria-live="polite">
          {sent
            ? t('package_search.request_sent', { count: sent })
            : t('package_search.request_none')}
        </Text>
      )}
      {!!sent && (
        <Button
          wide
          title={t('package_search.open_messages')}
          onPress={() => pushOnce('/agency-messages')}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({ card: { gap: space.m } });
