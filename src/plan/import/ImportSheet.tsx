import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { tripApi } from '@/core/client/tripApi';
import type { ImportAnswer } from '@/core/client/tripApiService';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { plannerFailureOf } from '../plannerFailure';
import { PlannerNotice } from '../PlannerNotice';
import { ImportNotice } from './ImportNotice';
import { importTexts } from './importTexts';

const LONGEST_TEXT = 100_000;
const ADDRESS = /^https?:\/\/./i;
const ADDRESS_IN_TEXT = /https?:\/\/\S+/i;
/** Apps share a link with its title. What is longer is the plan itself, and may have links in it. */
const LONGEST_TITLE = 200;

type Props = {
  /** Stands in the form from the start. */
  given?: string;
  visible: boolean;
  onClose: () => void;
  /**
   * Fails when the import could not even begin; then the sheet stays and says why. `given` fills the
   * form with the same once more.
   */
  onImport: (begin: () => Promise<ImportAnswer>, given: string) => Promise<void>;
};

export function ImportSheet({ given = '', visible, onClose, onImport }: Props) {
  const t = useTexts(importTexts);
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('trip.import_title')}>
      <ImportForm given={given} onImport={onImport} />
    </BottomSheet>
  );
}

function ImportForm({ given, onImport }: { given: string } & Pick<Props, 'onImport'>) {
  const t = useTexts(importTexts);
  const found = ADDRESS_IN_TEXT.exec(given)?.[0] ?? '';
  const address = given.length - found.length <= LONGEST_TITLE ? found : '';
  const [isLink, setIsLink] = useState(!given || !!address);
  const [link, setLink] = useState(address);
  const [text, setText] = useState(address ? '' : given);
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  const [failure, setFailure] = useState<unknown>(null);

  function choose(next: boolean): void {
    setIsLink(next);
    setProblem(null);
    setFailure(null);
  }

  async function submit(): Promise<void> {
    setFailure(null);
    const wanted = link.trim();
    if (isLink && !ADDRESS.test(wanted)) return setProblem(t('trip.import_url_invalid'));
    if (!isLink && text.length > LONGEST_TEXT) return setProblem(t('trip.import_text_too_long'));
    setProblem(null);
    setBusy(true);
    await onImport(
      () => (isLink ? tripApi.importTripFromUrl(wanted) : tripApi.importTripFromText(text.trim())),
      isLink ? wanted : text,
    ).catch(setFailure);
    setBusy(false);
  }

  const limit = failure ? plannerFailureOf(failure) : null;
  return (
    <View style={styles.form}>
      <View style={styles.tabs} accessibilityRole="radiogroup">
        <Chip
          role="radio"
          icon="link"
          title={t('trip.import_tab_url')}
          selected={isLink}
          disabled={busy}
          onPress={() => choose(true)}
        />
        <Chip
          role="radio"
          icon="document"
          title={t('trip.import_tab_text')}
          selected={!isLink}
          disabled={busy}
          onPress={() => choose(false)}
        />
      </View>
      <Text size="small" color="textSecondary">
        {t(isLink ? 'trip.import_url_description' : 'trip.import_text_description')}
      </Text>
      {isLink ? (
        <TextField
          key="link"
          label={t('trip.import_tab_url')}
          labelHidden
          placeholder="https://"
          inputMode="url"
          autoCapitalize="none"
          autoCorrect={false}
          value={link}
          onChangeText={setLink}
          editable={!busy}
          error={problem}
        />
      ) : (
        <TextField
          key="text"
          label={t('trip.import_tab_text')}
          labelHidden
          placeholder={t('trip.import_text_placeholder')}
          multiline
          style={styles.text}
          value={text}
          onChangeText={setText}
          editable={!busy}
          error={problem}
        />
      )}
      {limit?.kind === 'upgrade_required' && <PlannerNotice failure={limit} />}
      {limit && limit.kind !== 'upgrade_required' && <ImportNotice error={failure} />}
      <Button
        wide
        title={t('trip.import_submit')}
        busy={busy}
        disabled={!(isLink ? link : text).trim()}
        onPress={() => void submit()}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.l },
  tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  text: { height: 180 },
});
