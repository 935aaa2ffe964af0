import { useState } from 'react';
import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { TripStop } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { destinationIdOf } from '@/trips/facts/stopKey';

import { VoteBar } from '../votes/VoteBar';
import { BadgedText } from './BadgedText';
import { Comments } from './Comments';
import type { Recommendation } from './recommend';
import { RecommendationEditor } from './RecommendationEditor';
import { recommendationTexts } from './recommendationTexts';

interface Props {
  stop: TripStop;
  trip?: TripAddress;
  /** Its day, when the traveller may change that one: then the stop can be recommended there. */
  dayId?: number | null;
  /** The traveller came to read the comments. */
  commentsOpen?: boolean;
}

/** What others think of a stop, and the traveller's own word on it. Own places have none. */
export function Opinions(props: Props) {
  const id = destinationIdOf(props.stop);
  // What is open and half written belongs to one stop of one day.
  return id && <Shown key={`${id}-${props.stop.trip_day_destination_id}`} {...props} />;
}

function Shown({ stop, trip, dayId, commentsOpen = false }: Props) {
  const [open, setOpen] = useState<'comments' | 'recommendation' | null>(
    commentsOpen ? 'comments' : null,
  );
  const [saved, setSaved] = useState<Recommendation | null>(null);
  const toggle = (part: typeof open) => () => setOpen((now) => (now === part ? null : part));
  const row = stop.trip_day_destination_id;
  const at = dayId && row ? { trip, dayId, row } : null;
  const recommendation: Recommendation = saved ?? {
    creator_recommended: !!stop.creator_recommended,
    creator_note: stop.creator_note ?? '',
  };
  return (
    <View style={{ gap: space.l }}>
      <VoteBar
        stop={stop}
        onComments={toggle('comments')}
        onRecommend={at ? toggle('recommendation') : undefined}
        isRecommended={recommendation.creator_recommended}
      />
      {!at && recommendation.creator_recommended && (
        <Recommended note={recommendation.creator_note} />
      )}
      {open === 'recommendation' && at && (
        <RecommendationEditor at={at} now={recommendation} onSaved={setSaved} />
      )}
      {open === 'comments' && <Comments stop={stop} />}
    </View>
  );
}

/** For all who see the trip of somebody else. */
function Recommended({ note }: { note: string | null | undefined }) {
  const t = useTexts(recommendationTexts);
  return (
    <View style={{ gap: space.xs }}>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: space.s }}>
        <Icon name="star" size={18} color="warningText" filled />
        <Text size="small" weight="medium" style={{ flex: 1 }}>
          {t('creator_recommendation.by_creator')}
        </Text>
      </View>
      {!!note && <BadgedText text={note} />}
    </View>
  );
}
