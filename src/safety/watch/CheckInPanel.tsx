/*
 * Lets a traveller check in and shows what became of it. A press first looks for open calls for
 * help and asks before ending them, then finds the present place and hands both to the watch
 * events. Their state comes back through the props and chooses the banners, together with the
 * network and what is known of the watchers. A call for help always outranks a check-in: a later
 * one hides the good news, and one raised while the place is looked for stops the check-in.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { lateView } from '@/core/ui/lateView';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { clock } from '@/platform/clock/clock';
import type { UserTrip } from '@/records/trip';

import { askForPlace } from './askForPlace';
import { checkInTexts } from './checkInTexts';
import { openCalls } from './openCalls';
import { PlaceLine } from './PlaceLine';
import type { UsedPlace } from './useOwnPlace';
import type { Fix } from './watchEvent';
import type { WatchEvents } from './useWatchEvents';
import { hasCalledSince } from './watchNews';
import type { ShownWatchLink } from './useWatchLink';
import { watchTexts } from './watchTexts';

/**
 * The map's code is loaded apart from the panel, which asks for it only once there is a place to
 * show.
 */
const MiniMap = lateView(() => import('./CheckInMiniMap').then((file) => file.CheckInMiniMap));

type Props = {
  trip: UserTrip;
  place: UsedPlace;
  events: WatchEvents;
  link: ShownWatchLink;
  onCheckIn: (at: Fix) => void;
};

/** Tells those who watch over a traveller that all is well, and where. */
export function CheckInPanel({ trip, place, events, link, onCheckIn }: Props) {
  const t = useTexts(checkInTexts, watchTexts, commonTexts);
  const { online } = useNetworkState();
  const { fix, stop } = place;
  const { lastCheckIn, sos } = events;
  const state = lastCheckIn?.state;
  // Beside a later call for help, it would say that all is well.
  const isOverruled = !!sos && !!lastCheckIn && sos.createdAt > lastCheckIn.createdAt;
  // Warns ahead of any answer, from what the phone knows of the watchers: when a check-in waits,
  // and offline even before the button is pressed. Online with nothing waiting it keeps quiet, as
  // the answer will bring the real number of watchers.
  const isUnheard = link.isUnwatched && (state === 'waiting' || (!online && state !== 'sent'));
  const [isLooking, setLooking] = useState(false);

  async function press(): Promise<void> {
    setLooking(true);
    // The button is free again even if the lookup fails, and also while the dialog is open.
    const calls = await openCalls.of(trip).finally(() => setLooking(false));
    if (!calls.length) return checkIn(calls);
    // Checking in would end these calls, so the traveller has to agree. Cancelling has no handler:
    // nothing is sent and the calls stay open.
    dialog.ask({
      title: t('sharing.check_in_after_sos'),
      message: t('sharing.check_in_after_sos_message'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('sharing.check_in_after_sos_yes'), onPress: () => void checkIn(calls) },
      ],
    });
  }

  async function checkIn(calls: string[]): Promise<void> {
    // Has to be taken before the search for the place. Pressed at 0 s, with a call for help at 2 s
    // and the place found at 4 s, the call counts as later and the check-in is dropped.
    const pressedAt = clock.now();
    // They may have walked on since the place was found.
    setLooking(true);
    const here = await place.locate().finally(() => setLooking(false));
    if (hasCalledSince(trip.id, pressedAt)) return;
    // Without a place there is no check-in. The traveller is asked for one instead, with the means
    // to allow it.
    if (!here) return askForPlace(place.allow);
    // The parent hears of the check-in only if the events answer that it was taken on.
    if (await events.checkIn(here, calls)) onCheckIn(here);
  }

  // A waiting check-in gets one banner, not two: if nobody is known to watch, the news that it is
  // saved becomes the title of the warning. Once it is sent, only a count of exactly 0 warns. A
  // missing count passes as success, since it doesn't say that nobody heard.
  return (
    <View style={styles.panel}>
      <View style={styles.title}>
        <Icon name="shield" color="primary" />
        <Text heading weight="bold">
          {t('sharing.check_in')}
        </Text>
      </View>
      {/* On a small phone, what became of the call leaves room for little more than the button. */}
      {!sos && (
        <Text size="small" color="textSecondary">
          {t('sharing.check_in_description')}
        </Text>
      )}
      {isUnheard && (
        <Banner
          kind="warning"
          title={state === 'waiting' ? t('sharing.check_in_saved_offline') : undefined}
          text={t('sharing.check_in_unwatched')}
        />
      )}
      {!online && state !== 'waiting' && !isUnheard && (
        <Banner icon="offline" text={t('sharing.check_in_offline_notice')} />
      )}
      {state === 'sent' && !isOverruled && lastCheckIn?.watchers !== 0 && (
        <Banner kind="success" text={t('sharing.check_in_success')} />
      )}
      {state === 'sent' && !isOverruled && lastCheckIn?.watchers === 0 && (
        <Banner kind="warning" text={t('sharing.check_in_unheard')}>
          <Button
            small
            kind="secondary"
            icon="share"
            title={t('sharing.share_watch_link')}
            busy={link.busy}
            onPress={() => void link.send()}
          />
        </Banner>
      )}
      {state === 'waiting' && !isUnheard && (
        <Banner icon="clock" text={t('sharing.check_in_saved_offline')} />
      )}
      {state === 'refused' && <Banner kind="error" text={t('sharing.check_in_failed')} />}
      <Button
        wide
        kind={online ? 'primary' : 'secondary'}
        icon="check-circle"
        title={t(online ? 'sharing.check_in_now' : 'sharing.check_in_will_sync')}
        busy={isLooking || state === 'sending'}
        onPress={() => void press()}
      />
      {events.pending > 0 && (
        <Text size="small" color="textSecondary" align="center">
          {t('sharing.pending_sync', { count: events.pending })}
        </Text>
      )}
      <PlaceLine place={place} />
      {fix && <MiniMap tripId={trip.id} here={fix} stop={stop} />}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
