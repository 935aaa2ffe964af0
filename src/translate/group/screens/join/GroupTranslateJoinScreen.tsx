import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useLoaded } from '@/core/client/useLoaded';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { JOIN_LINK_PREFIX } from '../../protocol/joinPayload';
import { NICKNAME_MAX_LENGTH } from '../../protocol/limits';
import { loadNickname } from '../../service/groupRecords';
import { groupTexts } from '../groupTexts';
import { AssistantMissing } from '../shared/AssistantMissing';
import { CodeScanner } from './CodeScanner';
import { joinTexts } from './joinTexts';
import { RecentGroupsList } from './RecentGroupsList';
import { useJoinGroup } from './useJoinGroup';

const loadName = async (): Promise<string> => (await loadNickname()) ?? '';

/** A traveller joins a guide's group. `data` comes with a link that was opened outside of the app. */
export function GroupTranslateJoinScreen({ data }: { data?: string }) {
  const t = useTexts(groupTexts, joinTexts);
  const { activeModel } = useAssistantModels();
  const { data: keptName } = useLoaded(loadName, null);
  const [typedName, setName] = useState<string>();
  const name = typedName ?? keptName;
  const [code, setCode] = useState('');
  const join = useJoinGroup(name);

  function joinOrTell(text: string): void {
    if (!join(text))
      dialog.notice(t('group_translate.title'), t('group_translate.error_invalid_code'));
  }
  const followLink = useEffectEvent(joinOrTell);
  useEffect(() => {
    if (data) followLink(JOIN_LINK_PREFIX + data);
  }, [data]);

  return (
    <Screen back title={t('group_translate.join_title')} overTab={false} contentStyle={styles.page}>
      {activeModel === 'none' && <AssistantMissing text={t('group_translate.assistant_first')} />}
      <CodeScanner onCode={join} />
      <RecentGroupsList onJoin={join} />
      <TextField
        label={t('group_translate.your_name_label')}
        placeholder={t('group_translate.your_name_placeholder')}
        value={name ?? ''}
        onChangeText={setName}
        maxLength={NICKNAME_MAX_LENGTH}
      />
      <View style={styles.code}>
        <View style={styles.grows}>
          <TextField
            label={t('group_translate.manual_entry_label')}
            placeholder={t('group_translate.manual_entry_placeholder', { colon: ':' })}
            value={code}
            onChangeText={setCode}
            autoCapitalize="none"
            autoCorrect={false}
            returnKeyType="go"
            onSubmitEditing={() => code.trim() && joinOrTell(code)}
          />
        </View>
        <View>
          <Button
            title={t('group_translate.join')}
            disabled={!code.trim()}
            onPress={() => joinOrTell(code)}
          />
        </View>
      </View>
      <View style={styles.privacy}>
        <Icon name="shield" size={18} color="textSecondary" />
        <Text size="small" color="textSecondary" style={styles.grows}>
          {t('group_translate.privacy_note')}
        </Text>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  code: { flexDirection: 'row', alignItems: 'flex-end', gap: space.s },
  grows: { flex: 1 },
  privacy: { flexDirection: 'row', gap: space.s },
});
