import { StyleSheet, View } from 'react-native';

import type { useAIConsent } from '@/core/session/useAIConsent';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { IconButton } from '@/core/ui/IconButton';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { importFailureOf } from '../plannerFailure';
import { PlannerNotice } from '../PlannerNotice';
import { planTexts } from '../planTexts';
import { fileTexts } from './files/fileTexts';
import { FileTab } from './files/FileTab';
import { ImportTabs } from './ImportTabs';
import { importTexts } from './importTexts';
import { type OnImport, useImportForm } from './useImportForm';

const DESCRIPTIONS = {
  file: 'trip.import_description',
  url: 'trip.import_url_description',
  text: 'trip.import_text_description',
} as const;

type Props = {
  given: string;
  onImport: OnImport;
  /** Of whoever has signed in meanwhile, too. */
  consent: ReturnType<typeof useAIConsent>;
};

export function ImportForm({ given, onImport, consent }: Props) {
  const t = useTexts(importTexts, fileTexts, planTexts);
  const form = useImportForm(given, onImport);
  const { tab, busy, failure } = form;
  function submit(): void {
    const send = () => void form.submit();
    if (consent.requireConsent(send)) send();
  }
  const clearButton = !form.isEmpty && (
    <IconButton
      icon="close"
      size={18}
      label={t('trip.clear_input')}
      disabled={busy}
      onPress={form.clear}
    />
  );
  return (
    <View style={styles.form}>
      <ImportTabs shown={tab} disabled={busy} onOpen={form.open} />
      <Text size="small" color="textSecondary">
        {t(DESCRIPTIONS[tab])}
      </Text>
      {tab === 'file' && (
        <FileTab
          files={form.files}
          disabled={busy}
          onChoose={form.choose}
          onChange={form.setFiles}
        />
      )}
      {tab === 'url' && (
        <TextField
          key="link"
          label={t('trip.import_tab_url')}
          labelHidden
          placeholder="https://"
          inputMode="url"
          autoCapitalize="none"
          autoCorrect={false}
          value={form.link}
          onChangeText={form.setLink}
          editable={!busy}
          error={form.problem}
          trailing={clearButton}
        />
      )}
      {tab === 'text' && (
        <TextField
          key="text"
          label={t('trip.import_tab_text')}
          labelHidden
          placeholder={t('trip.import_text_placeholder')}
          multiline
          style={styles.text}
          value={form.text}
          onChangeText={form.setText}
          editable={!busy}
          error={form.problem}
          trailing={clearButton}
        />
      )}
      {!!failure && <PlannerNotice failure={importFailureOf(failure)} onRetry={submit} />}
      <Button
        wide
        title={t('trip.import_submit')}
        busy={busy}
        disabled={form.isEmpty}
        onPress={submit}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.l },
  text: { height: 180 },
});
