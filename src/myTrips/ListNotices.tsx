/*
 * Stacks the notices above the trip list: a trip being taken over, and beneath it at most one
 * about loading. A failure normally shows as an error with a retry.
 */
import { StyleSheet, View } from 'react-native';

import type { PendingAnonymousTrip } from '@/core/session/adoption';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';

import { listTexts } from './listTexts';
import type { TripListState } from './tripList';

type Props = Pick<TripListState, 'offline' | 'failure'> & {
  /**
   * Null when no trip is being taken over. A trip without a name, or with an empty one, gets the
   * general title.
   */
  adopting: PendingAnonymousTrip | null;
  /** Below stand trips that can't be opened now. */
  isListed: boolean;
  onRetry: () => void;
};

/** Above the trips: what is on its way, and why the list may not be complete. */
export function ListNotices({ adopting, offline, failure, isListed, onRetry }: Props) {
  // Offline with trips listed below, a failure becomes the text of the warning banner, which has
  // no retry. So 'timeout' with a failure gives a clock banner when `isListed` is true, and an
  // ErrorNotice when it is false.
  const t = useTexts(listTexts);
  return (
    <View style={styles.notices}>
      {adopting && (
        <Banner
          icon="hourglass"
          title={adopting.name || t('my_trips.adopting_title')}
          text={t('my_trips.adopting_subtitle')}
        />
      )}
      {failure && !(offline && isListed) ? (
        <ErrorNotice text={t('my_trips.error_loading', { error: failure })} onRetry={onRetry} />
      ) : (
        offline && (
          <Banner
            kind="warning"
            icon={offline === 'timeout' ? 'clock' : 'cloud-off'}
            title={t(`my_trips.${offline}_mode_title`)}
            text={failure ?? t(`my_trips.${offline}_mode_message`)}
          />
        )
      )}
    </View>
  );
}

const styles = StyleSheet.create({ notices: { gap: space.m } });
