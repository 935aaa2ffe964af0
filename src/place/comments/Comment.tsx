/*
 * Shows a comment with its answers, which are comments again, each one level deeper. `Comment`
 * holds what is open or folded, while `CommentHead` shows author and date and offers the menu.
 * Sending, editing and removing go through the `thread` that is handed down unchanged to all
 * levels. The forms close only when the thread reports success.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Avatar } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { MenuButton } from '@/core/ui/MenuButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { DestinationComment } from '@/records/opinion';
import { formatDate, getLocaleForDateFormatting } from '@/trips/words/formatDate';

import { BadgedText } from './BadgedText';
import { CommentForm } from './CommentForm';
import { commentTexts } from './commentTexts';
import type { Thread } from './useThread';

/** Answers to answers get narrower each time. */
const DEEPEST = 6;

interface Props {
  comment: DestinationComment;
  thread: Thread;
  /** Null for those who can only read. */
  userId: number | null;
  /**
   * 0 for a comment at the top; each level of answers adds one.
   */
  depth?: number;
}

/** One traveller's words, and the answers to them. */
export function Comment({ comment, thread, userId, depth = 0 }: Props) {
  const t = useTexts(commentTexts, commonTexts);
  const { colors } = useColors();
  // One value for both forms, so that a comment never has its reply and its edit form open
  // together.
  const [form, setForm] = useState<'reply' | 'edit' | null>(null);
  const [isFolded, setFolded] = useState(false);
  // A deleted comment keeps its place and loses only its words and author, because the answers
  // beneath it are still to be read.
  const { deleted, replies } = comment;
  const close = () => setForm(null);
  // When sending fails the form stays open, so that the words aren't lost with it. The result is
  // also passed on to the form.
  const closeWhen = async (sent: Promise<boolean>) => {
    const hasArrived = await sent;
    if (hasArrived) close();
    return hasArrived;
  };
  // `replies` may be missing. A count above zero proves that it is there, which the `replies!`
  // below relies on.
  const count = replies?.length ?? 0;
  // Replying ends at `DEEPEST`: a comment at depth 5 can still be answered, its answer at depth 6
  // cannot. Deeper answers would be shown all the same. Folding begins at depth 1, so the answers
  // to a top comment are always in sight.
  return (
    <View style={styles.comment}>
      <CommentHead
        comment={comment}
        onEdit={userId === comment.user_id ? () => setForm('edit') : undefined}
        onDelete={() => void thread.remove(comment)}
      />
      {deleted ? (
        <Text size="small" color="textSecondary" style={styles.deleted}>
          {t('comments.deleted')}
        </Text>
      ) : form === 'edit' ? (
        <CommentForm
          label={t('comments.edit')}
          initial={comment.body}
          sendTitle={t('common.save')}
          onSend={(body) => closeWhen(thread.edit(comment, body))}
          onCancel={close}
        />
      ) : (
        <BadgedText text={comment.body} />
      )}
      <View style={styles.actions}>
        {userId !== null && !deleted && !form && depth < DEEPEST && (
          <Button small kind="quiet" title={t('comments.reply')} onPress={() => setForm('reply')} />
        )}
        {depth > 0 && count > 0 && (
          <Button
            small
            kind="quiet"
            title={t(isFolded ? 'comments.show_replies' : 'comments.hide_replies', { count })}
            onPress={() => setFolded(!isFolded)}
          />
        )}
      </View>
      {form === 'reply' && (
        <CommentForm
          label={t('comments.add_reply')}
          sendTitle={t('comments.submit')}
          onSend={(body) => closeWhen(thread.reply(comment, body))}
          onCancel={close}
        />
      )}
      {count > 0 && !isFolded && (
        <View style={[styles.replies, { borderColor: colors.border }]}>
          {replies!.map((reply) => (
            <Comment
              key={reply.id}
              thread={thread}
              userId={userId}
              comment={reply}
              depth={depth + 1}
            />
          ))}
        </View>
      )}
    </View>
  );
}

interface HeadProps {
  comment: DestinationComment;
  /** Only for its author. */
  onEdit?: () => void;
  /**
   * Runs only after the traveller has confirmed. It shares a menu with `onEdit`, so without
   * `onEdit` it can't be reached.
   */
  onDelete: () => void;
}

function CommentHead({ comment, onEdit, onDelete }: HeadProps) {
  const t = useTexts(commentTexts, commonTexts);
  const locale = useLocale();
  // Renamed to the fields that `Avatar` expects of a user.
  const { user_name: full_name, user_avatar_url: avatar_url, deleted } = comment;
  const written = new Date(comment.created_at);
  const date = formatDate(written, { year: 'numeric' }, getLocaleForDateFormatting(locale));
  // The menu entry only opens this question; the comment is removed by its second button, and
  // cancelling changes nothing.
  const ask = () =>
    dialog.ask({
      title: t('comments.delete'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('common.delete'), style: 'destructive', onPress: onDelete },
      ],
    });
  return (
    <View style={styles.head}>
      {!deleted && <Avatar user={{ full_name, avatar_url }} size={28} />}
      <View style={styles.author}>
        {!deleted && (
          <Text size="small" weight="medium">
            {full_name}
          </Text>
        )}
        <Text size="caption" color="textSecondary">
          {date}
        </Text>
      </View>
      {onEdit && !deleted && (
        <MenuButton
          label={t('comments.more')}
          items={[
            { key: 'edit', icon: 'edit', label: t('common.edit'), onPress: onEdit },
            {
              key: 'delete',
              icon: 'trash',
              color: 'errorText',
              label: t('common.delete'),
              onPress: ask,
            },
          ]}
        />
      )}
    </View>
  );
}

/**
 * Margins, padding and border are set at the start and not at the left, so that the indent of the
 * answers changes sides in a right-to-left layout, as for Arabic.
 */
const styles = StyleSheet.create({
  comment: { gap: space.xs },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  author: { flex: 1 },
  deleted: { fontStyle: 'italic' },
  actions: { flexDirection: 'row', marginStart: -space.l, marginVertical: -space.xs },
  replies: { gap: space.m, paddingStart: space.m, borderStartWidth: 2 },
});
