import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { GroupSession, GroupTranslationState } from '../../groupState.types';
import { saveLastHostedGroup } from '../../service/groupRecords';
import { groupTranslationService as group } from '../../service/groupTranslationService';
import { groupTexts } from '../groupTexts';
import { askToEndGroup } from '../shared/endGroupFirst';
import { GroupChatScreen } from '../shared/GroupChatScreen';
import { GroupCode } from '../shared/GroupCode';
import { hostTexts } from './hostTexts';

type Props = { state: GroupTranslationState; session: GroupSession };

/** The guide's own view of the group, with the code that lets others in. */
export function HostedGroup({ state, session }: Props) {
  const t = useTexts(groupTexts, hostTexts);
  const remember = useEffectEvent(() => {
    const { ip: _, ...last } = session;
    void saveLastHostedGroup(last);
  });
  useEffect(() => remember(), [session.secret]);

  const end = () =>
    askToEndGroup(() => {
      group.endGroup();
      if (router.canGoBack()) router.back();
      else router.replace('/audio');
    });

  return (
    <GroupChatScreen
      back
      state={state}
      title={session.name || t('group_translate.host_title')}
      languageTitle={t('group_translate.your_language')}
      onLanguage={group.setHostLanguage}
      nameless={t('group_translate.guide')}
      header={<JoinCard state={state} session={session} />}
      trailing={<Button small kind="end" title={t('group_translate.end')} onPress={end} />}
    />
  );
}

function JoinCard({ state, session }: Props) {
  const t = useTexts(hostTexts);
  return (
    <Card style={styles.card}>
      <GroupCode session={session} size={190} />
      {state.ipUnverified && (
        <Banner kind="warning" text={t('group_translate.ip_unverified_hint')} />
      )}
      <Text size="caption" color="textSecondary" align="center">
        {t('group_translate.host_iphone_hint')}
      </Text>
      <View accessible aria-live="polite" style={styles.people}>
        <Icon name="users" size={20} color="primary" />
        <Text weight="medium">
          {t('group_translate.participants', { count: state.participantCount })}
        </Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: space.m },
  people: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
