import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { shareOrCopy } from '@/sharing/shareOrCopy';

import type { GroupSession } from '../../groupState.types';
import { encodeJoinPayload } from '../../protocol/joinPayload';
import { GroupCode } from '../shared/GroupCode';
import { sessionTexts } from './sessionTexts';

type Props = { visible: boolean; session: GroupSession | null; onClose: () => void };

/** Whoever is in the group can bring others in. */
export function GroupQrModal({ visible, session, onClose }: Props) {
  const t = useTexts(sessionTexts);
  if (!session) return null;

  function share(joined: GroupSession): void {
    const title = t('group_translate.share_group');
    // The signs that hold a Latin name in its place would become part of the link.
    const message = t('group_translate.share_link_message').replace('{{link}}', () =>
      encodeJoinPayload({ ...joined, v: 1 }),
    );
    void shareOrCopy(message, title);
  }

  return (
    <BottomSheet
      visible={visible}
      title={session.name || t('group_translate.session_title')}
      onClose={onClose}
      footer={
        <Button
          wide
          icon="share"
          title={t('group_translate.share_group')}
          onPress={() => share(session)}
        />
      }
    >
      <View style={styles.code}>
        <GroupCode session={session} size={200} />
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ code: { alignItems: 'center', gap: space.m } });
