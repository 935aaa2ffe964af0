/*
 * Shows a trip's safety report in a card. An owner who is online gets a live card with a report
 * store of its own: it asks the backend once mounted, asks again while a report is pending, and
 * lets the traveller request a new one. Everybody else, and an owner who is offline, sees the
 * completed report that came with the trip, or nothing. A completed report from the store is
 * patched back into the trip, which is where the plain card reads it.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { openSignIn } from '@/account/signIn/openSignIn';
import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { SafetyAlert } from '@/records/tripReports';
import type { TripCardPage } from '@/trips/cardPage.types';
import { localToday } from '@/trips/facts/tripDates';

import { safetyReports } from './safetyReports';
import { SafetyReportView } from './SafetyReportView';
import { safetyTexts } from './safetyTexts';

/**
 * The time of the report is turned into a day on this phone's calendar before it is compared. A
 * report from 23:30 yesterday is thus not from today, however few hours ago it was made. One
 * without a time never counts as from today.
 */
const isFrom = (today: string, { generated_at }: SafetyAlert): boolean =>
  !!generated_at && localToday(new Date(generated_at)) === today;

/** How safe a trip is. Its traveller can have that looked up anew once a day. */
export function TravelSafetyAlert({ page }: { page: TripCardPage }) {
  const { trip, isOwner, offline, today } = page;
  const known = trip.safety_alert;
  // Losing the network swaps this card for the plain one, which unmounts it and ends its
  // questions. Back online, it mounts anew, starts from the trip's own report and asks again.
  if (isOwner && !offline) return <OwnSafetyAlert page={page} />;
  return known?.status === 'completed' ? (
    <Card style={styles.card}>
      <Head report={known} today={today} />
      <SafetyReportView report={known} />
    </Card>
  ) : null;
}

function OwnSafetyAlert({ page: { trip, today, patch } }: { page: TripCardPage }) {
  const t = useTexts(safetyTexts);
  // Made once per mount. Later changes of the trip, such as the patch made below, don't build a
  // second store, and another trip needs a new mount.
  const [reports] = useState(() =>
    safetyReports(trip.user_id ?? 0, trip.id, trip.safety_alert ?? null),
  );
  // What start() answers is the cleanup: it stops the waiting timer and makes an answer that comes
  // too late count for nothing.
  useEffect(() => reports.start(), [reports]);
  const { report, isAsking, problem } = useStore(reports.store);
  const isDone = report?.status === 'completed';
  // Between two questions about a pending report isAsking is false, so the status has to keep the
  // button busy as well.
  const isBusy = isAsking || report?.status === 'pending';
  const generate = () => void reports.generate();
  // Reads the trip and patch of the latest render without making the effect run for them. The
  // comparison is by identity: the store begins with the trip's own object, so the first run
  // writes nothing back.
  const keep = useEffectEvent(() => {
    // Who opens the trip again may have no network by then.
    if (isDone && report !== trip.safety_alert) patch({ safety_alert: report });
  });
  // Once each: of two pages of the same trip, neither takes the other's for an old one.
  useEffect(() => keep(), [report]);
  // While a new request is on its way, the old report stays in view. A pending answer then
  // replaces it with the line about checking. A request that fails leaves the old report standing
  // below the notice. The refresh button is closed only by a completed report from today, so a
  // failed one can be tried again.
  return (
    <Card style={styles.card}>
      <Head report={isDone ? report : null} today={today}>
        <IconButton
          icon="refresh"
          label={t('travel_safety.refresh')}
          color="primary"
          size={20}
          busy={isBusy}
          disabled={isDone && isFrom(today, report)}
          onPress={generate}
        />
      </Head>
      {!isDone && !problem && (
        <Text size="small" color="textSecondary" aria-live="polite">
          {t(isBusy ? 'travel_safety.checking' : 'travel_safety.intro')}
        </Text>
      )}
      {problem?.kind === 'limit' && <LimitNotice message={problem.message} />}
      {problem?.kind === 'failed' && (
        <ErrorNotice
          text={t('travel_safety.failed')}
          retryLabel={t('travel_safety.retry')}
          onRetry={generate}
        />
      )}
      {isDone && <SafetyReportView report={report} />}
    </Card>
  );
}

type HeadProps = { report: SafetyAlert | null; today: string; children?: React.ReactNode };

/**
 * The caption has the same condition as the disabled refresh button, and so tells the owner why it
 * can't be pressed.
 */
function Head({ report, today, children }: HeadProps) {
  const t = useTexts(safetyTexts);
  return (
    <View style={styles.head}>
      <Icon name="shield" color="primary" />
      <View style={styles.title}>
        <Text heading size="title" weight="bold">
          {t('travel_safety.title')}
        </Text>
        {report && isFrom(today, report) && (
          <Text size="caption" color="textSecondary">
            {t('travel_safety.refreshed_today')}
          </Text>
        )}
      </View>
      {children}
    </View>
  );
}

function LimitNotice({ message }: { message: string | null | undefined }) {
  const t = useTexts(safetyTexts, signInReasonTexts, commonTexts);
  const { user } = useAuth();
  // Signing in is offered only to those whom it would help. The others get the backend's own
  // words, or the general text if these are missing or empty.
  if (!canSignInToLiftLimits(user))
    return <Banner kind="warning" text={message || t('travel_safety.failed')} />;
  return (
    <Banner text={t('signInReason.account_required')}>
      <Button
        kind="secondary"
        small
        title={t('common.sign_in')}
        onPress={() => openSignIn({ reason: 'account_required' })}
      />
    </Banner>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 44 },
  title: { flex: 1 },
});
