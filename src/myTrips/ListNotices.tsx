import { StyleSheet, View } from 'react-native';

import type { PendingAnonymousTrip } from '@/core/session/adoption';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';

import { listTexts } from './listTexts';
import type { TripListState } from './tripList';

type Props = Pick<TripListState, 'offline' | 'failure'> & {
  adopting: PendingAnonymousTrip | null;
  /** Below stand trips that can't be opened now. */
  isListed: boolean;
  onRetry: () => void;
};

/** Above the trips: what is on its way, and why the list may not be complete. */
export function ListNotices({ adopting, offline, failure, isListed, onRetry }: Props) {
  const t = useTexts(listTexts);
  const isKnownOffline = isListed && typeof failure === 'string';
  return (
    <View style={styles.notices}>
      {adopting && (
        <Banner
          icon="hourglass"
          title={adopting.name || t('my_trips.adopting_title')}
          text={t('my_trips.adopting_subtitle')}
        />
      )}
      {failure && !isKnownOffline ? (
        <ErrorNotice
          text={t('my_trips.error_loading', { error: errorOf(failure) })}
          onRetry={onRetry}
        />
      ) : (
        offline && (
          <Banner
            kind="warning"
            icon={offline === 'timeout' ? 'clock' : 'cloud-off'}
            title={t(`my_trips.${offline}_mode_title`)}
            text={t(`my_trips.${offline}_${isKnownOffline ? 'no_cached_trips' : 'mode_message'}`)}
          />
        )
      )}
    </View>
  );

  function errorOf(reason: NonNullable<TripListState['failure']>): string {
    return typeof reason === 'string' ? t(`my_trips.${reason}_no_cached_trips`) : reason.message;
  }
}

const styles = StyleSheet.create({ notices: { gap: space.m } });
