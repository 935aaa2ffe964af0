/*
 * Loads the thread of one place and lists it below a comment form or, for guests, a prompt to sign
 * in. The form and the rows work on the same thread object, so what is sent from either ends in a
 * reload of this list. Missing comments give a skeleton, or an error with a retry once loading has
 * failed; an empty array means that nobody has written yet.
 */
import { StyleSheet, View } from 'react-native';

import { SignInPrompt } from '@/account/signIn/SignInPrompt';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import type { TripStop } from '@/records/trip';
import { destinationIdOf } from '@/trips/facts/stopKey';

import { Comment } from './Comment';
import { CommentForm } from './CommentForm';
import { commentTexts } from './commentTexts';
import { useThread } from './useThread';

/** What travellers say of a place. All can read it, and those with an account join in. */
export function Comments({ stop }: { stop: TripStop }) {
  const t = useTexts(commentTexts);
  const { user, isAuthenticated } = useAuth();
  // A hook must run on every render, so a stop without an id falls back to 0 instead of skipping
  // the call. Opinions mounts this only for stops that have one.
  const thread = useThread(destinationIdOf(stop) ?? 0);
  const { comments, hasFailed, load, post } = thread;
  // An anonymous user has an id as well but counts as a guest, so the rows get null.
  const userId = isAuthenticated ? user!.id : null;
  return (
    <View style={styles.comments}>
      {isAuthenticated ? (
        <CommentForm
          label={t('comments.add_comment')}
          sendTitle={t('comments.submit')}
          onSend={post}
          withBadges
          shown={comments}
        />
      ) : (
        <SignInPrompt text={t('comments.login_to_comment')} />
      )}
      {comments?.map((comment) => (
        <Comment key={comment.id} comment={comment} thread={thread} userId={userId} />
      ))}
      {comments?.length === 0 && <Text color="textSecondary">{t('comments.no_comments')}</Text>}
      {!comments && !hasFailed && <SkeletonList rows={2} picture={false} />}
      {!comments && hasFailed && (
        <ErrorNotice text={t('comments.load_error')} onRetry={() => void load()} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ comments: { gap: space.l } });
