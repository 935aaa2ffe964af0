/*
 * Shows the shared numbers of a place as chips and passes presses on. The bar keeps no numbers
 * itself: it asks for them on mount, on a change of place or user and after a reconnect, and reads
 * them from the `interactions` store, which `vote` also writes to. A vote therefore shows in every
 * bar of the same place.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { useOnReconnect } from '@/core/ui/useOnReconnect';
import type { TripStop } from '@/records/trip';
import { destinationIdOf } from '@/trips/facts/stopKey';

import {
  interactions,
  requestDestinationInteractions,
  type VoteType,
} from './destinationInteractions';
import { vote } from './vote';
import { voteTexts } from './voteTexts';

interface Props {
  stop: TripStop;
  onComments: () => void;
  /** Left out where the traveller has nothing to recommend. */
  onRecommend?: () => void;
  isRecommended?: boolean;
}

/**
 * `type` is both the vote that is sent and the end of the text key, as in `voting.up`; `count`
 * names the field of the store's entry that the chip shows.
 */
const VOTES = [
  { type: 'up', icon: 'thumb-up', count: 'upVotes' },
  { type: 'down', icon: 'thumb-down', count: 'downVotes' },
] as const;

/** Whether others liked a place, the traveller's own vote, and the way to what is said of it. */
export function VoteBar({ stop, onComments, onRecommend, isRecommended = false }: Props) {
  const t = useTexts(voteTexts);
  // Without an id the place counts as 0, for which no request is sent and nothing is stored. The
  // vote chips then stay disabled with a dash.
  const id = destinationIdOf(stop) ?? 0;
  const { user } = useAuth();
  const ask = () => void requestDestinationInteractions(id);
  // The user's id belongs here because the store is emptied when the user changes; without it the
  // bar would stay at dashes.
  useEffect(ask, [id, user?.id]);
  useOnReconnect(ask);
  /** Undefined until they are known. */
  const numbers = useStore(interactions, (state) => state[id]);
  // Unknown and zero look alike here: both show the plain title instead of a count.
  const count = numbers?.commentCount ?? 0;
  const press = (type: VoteType) => () => vote(id, type);
  return (
    <View style={styles.bar}>
      {VOTES.map(({ type, icon, count: field }) => (
        <Chip
          key={type}
          icon={icon}
          title={numbers ? String(numbers[field]) : '–'}
          label={t(`voting.${type}`, { count: numbers?.[field] ?? '–' })}
          selected={numbers?.userVote === type}
          disabled={!numbers}
          onPress={press(type)}
          style={styles.chip}
        />
      ))}
      <Chip
        icon="message"
        title={count ? t('comments.count', { count }) : t('comments.title')}
        onPress={onComments}
        style={styles.chip}
      />
      {onRecommend && (
        <Chip
          icon="star"
          title={t('creator_recommendation.add_recommendation')}
          selected={isRecommended}
          onPress={onRecommend}
          style={styles.chip}
          testID="destination-recommend-btn"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  chip: { paddingHorizontal: space.m },
});
