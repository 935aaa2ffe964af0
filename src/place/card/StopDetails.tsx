import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { revealAnchorSoon } from '@/core/ui/revealInScroll';
import { space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { NavigateButton } from '@/maps/handOff/NavigateButton';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { loadDetails, mayHaveDetails, type ShownFrom } from '@/trips/copies/loadDetails';

import { Opinions } from '../comments/Opinions';
import { GuideButton } from '../guide/GuideButton';
import { type ShownStop, textOf } from '../shownStop';
import { detailTexts } from './detailTexts';
import { GuideTexts, guideTextsOf } from './GuideTexts';
import { PlaceFacts } from './PlaceFacts';
import { ShareButton } from './ShareButton';

/** The page needs so long to find its size. */
const SETTLE_MS = 350;

export interface StopDetailsProps extends ShownStop, ShownFrom {
  /** Facts, ways there and the guide alone, where there is little height. */
  brief?: boolean;
  /** Its day is the traveller's own. */
  canRecommend?: boolean;
  /** The page that scrolls, when the traveller came to read the comments. */
  toComments?: RefObject<ScrollView | null>;
  /** What the trip tells of the stop. The ways there come before it: nobody has to look for them. */
  children?: ReactNode;
}

/** Undefined while they are on their way. */
function useDetails(stop: TripStop, from: ShownFrom): DestinationDetails | null | undefined {
  const load = mayHaveDetails(stop) ? () => loadDetails(stop, from) : null;
  const { data, error } = useLoaded(load, [useLocale(), from.offline]);
  return !load || error ? null : data;
}

/** What is known of the place of a stop, and what one can do with it. */
export function StopDetails(props: StopDetailsProps) {
  const { stop, place, trip, offline, brief, canRecommend, toComments, children } = props;
  const t = useTexts(detailTexts);
  const details = useDetails(stop, { trip, offline });
  // Among the stops of a trip, a card first tells what one needs on the way.
  const [isWhole, setWhole] = useState(!trip);
  const texts = details && !brief ? guideTextsOf(details, textOf(stop)) : [];
  const opinions = useRef<View>(null);
  const isLoaded = details !== undefined;
  useEffect(() => {
    if (!toComments || !isLoaded) return;
    return revealAnchorSoon(
      () => opinions.current,
      () => toComments.current,
      space.m,
      SETTLE_MS,
    );
  }, [toComments, isLoaded]);
  return (
    <View style={styles.details}>
      <View style={styles.actions}>
        <NavigateButton stop={stop} trip={trip && { ...trip, ...place }} />
        <GuideButton small stop={stop} details={details} />
        {brief && !offline && <ShareButton stop={stop} />}
      </View>
      {children}
      {details && <PlaceFacts details={details} date={place && (place.date ?? null)} />}
      {!brief && !offline && (
        <View ref={opinions}>
          <Opinions
            stop={stop}
            trip={trip}
            dayId={canRecommend ? place?.dayId : null}
            commentsOpen={!!toComments}
          />
        </View>
      )}
      {!brief && !isLoaded && <Skeleton height={56} />}
      {trip && texts.length > 0 && (
        // It stays above the texts, so that the page doesn't jump when they are closed again.
        <Button
          small
          wide
          kind="quiet"
          icon={isWhole ? 'chevron-up' : 'book'}
          title={t(isWhole ? 'destination.read_less' : 'destination.read_more')}
          about={stop.name ?? ''}
          onPress={() => setWhole(!isWhole)}
        />
      )}
      {isWhole && <GuideTexts texts={texts} />}
    </View>
  );
}

const styles = StyleSheet.create({
  details: { gap: space.m, paddingTop: space.xs },
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
});
