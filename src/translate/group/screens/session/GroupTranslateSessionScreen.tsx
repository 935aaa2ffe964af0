import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { assistantSheetTexts } from '@/assistant/sheet/assistantSheetTexts';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { pushOnce } from '@/core/ui/pushOnce';
import { Redirect } from '@/core/ui/Redirect';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { groupTranslationService as group } from '../../service/groupTranslationService';
import { useGroupTranslation } from '../../service/useGroupTranslation';
import { groupTexts } from '../groupTexts';
import { AssistantMissing } from '../shared/AssistantMissing';
import { GroupChatScreen } from '../shared/GroupChatScreen';
import { isOver } from '../shared/isOver';
import { useGroupScreen } from '../shared/useGroupScreen';
import { connectionBanner } from './connectionBanner';
import { GroupQrModal } from './GroupQrModal';
import { sessionTexts } from './sessionTexts';

/** Without a group, as in an app that was started anew, there are those of before to choose from. */
export function GroupTranslateSessionScreen() {
  const [isInGroup] = useState(() => group.getState().isActive);
  return isInGroup ? <JoinedGroup /> : <Redirect href="/group-translate" />;
}

/** A traveller in the group of a guide. What was said can still be read when the group has ended. */
function JoinedGroup() {
  const t = useTexts(sessionTexts, groupTexts, commonTexts, assistantSheetTexts);
  const state = useGroupTranslation();
  const { session, connectionState } = state;
  const { activeModel } = useAssistantModels();
  const [showsCode, setShowsCode] = useState(false);
  useGroupScreen();

  const connection = connectionBanner(state);
  const hasEnded = isOver(state);
  useEffect(() => {
    if (!hasEnded) return;
    group.stopHandsFree();
    group.cancelListening();
  }, [hasEnded]);

  function leave(): void {
    group.leaveGroup();
    router.replace('/audio');
  }
  const askToLeave = () =>
    dialog.ask({
      title: t('group_translate.leave_confirm_title'),
      message: t('group_translate.leave_confirm_message'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('group_translate.leave'),
          style: 'destructive',
          onPress: leave,
        },
      ],
    });

  return (
    <>
      <GroupChatScreen
        state={state}
        title={session?.name || t('group_translate.session_title')}
        actions={
          <>
            {session && !hasEnded && (
              <IconButton
                icon="qr-code"
                size={22}
                label={t('group_translate.show_qr')}
                onPress={() => setShowsCode(true)}
              />
            )}
            <View style={styles.leave}>
              <Button
                small
                kind="end"
                title={t('group_translate.leave')}
                onPress={hasEnded || state.isOutOfReach ? leave : askToLeave}
              />
            </View>
          </>
        }
        languageTitle={t('group_translate.my_language')}
        onLanguage={(code) => void group.setMyLanguage(code)}
        nameless={t('group_translate.rename_title')}
        facts={
          connectionState === 'connected' && (
            <View accessible style={styles.people}>
              <Icon name="users" size={18} color="textSecondary" />
              <Text size="small" color="textSecondary">
                {state.participantCount}
              </Text>
            </View>
          )
        }
        banner={
          (connection || state.modelMissing) && (
            <>
              {connection && (
                <Banner
                  {...connection}
                  icon={connection.kind === 'warning' ? 'refresh' : undefined}
                >
                  {/* A guide's phone has another address whenever its hotspot was off. */}
                  {state.isOutOfReach && (
                    <Button
                      small
                      icon="scan"
                      title={t('group_translate.scan_again')}
                      onPress={() => pushOnce('/group-translate/join')}
                    />
                  )}
                </Banner>
              )}
              {state.modelMissing &&
                (activeModel === 'none' ? (
                  <AssistantMissing text={t('group_translate.model_missing_hint')} />
                ) : (
                  <Banner kind="warning" text={t('assistant.not_started')} />
                ))}
            </>
          )
        }
        emptyText={connection?.text ?? t('group_translate.waiting_for_guide')}
      />
      <GroupQrModal visible={showsCode} session={session} onClose={() => setShowsCode(false)} />
    </>
  );
}

const styles = StyleSheet.create({
  leave: { marginHorizontal: space.s },
  people: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
