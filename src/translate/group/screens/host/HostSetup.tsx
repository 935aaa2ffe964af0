import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { NAME_MAX_LENGTH, NICKNAME_MAX_LENGTH } from '../../protocol/limits';
import { groupTexts } from '../groupTexts';
import { GroupLanguagePicker } from '../shared/GroupLanguagePicker';
import { RecentGroupRow } from '../shared/RecentGroupRow';
import { HotspotFields } from './HotspotFields';
import { hostTexts } from './hostTexts';
import { useHostForm } from './useHostForm';

/** Before the group begins. Nothing but the button has to be pressed. */
export function HostSetup() {
  const t = useTexts(groupTexts, hostTexts);
  const { form, change, recent, isStarting, ...host } = useHostForm();
  const [picksLanguage, setPicksLanguage] = useState(false);
  const language = t('group_translate.your_language');
  return (
    <Screen
      back
      title={t('group_translate.host_title')}
      overTab={false}
      contentStyle={styles.page}
      footer={
        <Button
          wide
          icon="megaphone"
          title={t(`group_translate.${isStarting ? 'starting' : 'start_hosting'}`)}
          disabled={isStarting}
          onPress={host.start}
        />
      }
    >
      {recent && (
        <RowGroup title={t('group_translate.recent_hosted_group')}>
          <RecentGroupRow
            name={recent.name}
            disabled={isStarting}
            onPress={() => host.startAgain(recent)}
            onRemove={host.forgetRecent}
          />
        </RowGroup>
      )}
      <RowGroup>
        <Row
          opens
          icon="translate"
          title={language}
          value={getLanguageByCode(form.language)?.nativeName ?? form.language}
          onPress={() => setPicksLanguage(true)}
        />
      </RowGroup>
      <TextField
        label={t('group_translate.group_name_label')}
        placeholder={t('group_translate.group_name_placeholder')}
        value={form.groupName}
        onChangeText={(groupName) => change({ groupName })}
        maxLength={NAME_MAX_LENGTH}
      />
      <TextField
        label={t('group_translate.your_name_label')}
        placeholder={t('group_translate.your_name_placeholder')}
        value={form.nickname}
        onChangeText={(nickname) => change({ nickname })}
        maxLength={NICKNAME_MAX_LENGTH}
      />
      <Text size="small" color="textSecondary">
        {t('group_translate.host_setup_hint')}
      </Text>
      <HotspotFields form={form} onChange={change} />
      <GroupLanguagePicker
        visible={picksLanguage}
        title={language}
        language={form.language}
        onSelect={(code) => change({ language: code })}
        onClose={() => setPicksLanguage(false)}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({ page: { gap: space.l } });
