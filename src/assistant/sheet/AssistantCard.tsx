/*
 * Draws one assistant's card: name, badge and description, and below them what can be done with
 * the model now. A running or paused download comes first with its progress, then what the phone
 * lacks, then the button to use a ready model, and last the download button. A model that is ready
 * and in use shows no button there. Starting, resuming and deleting go up through the props, while
 * pausing, cancelling and switching go straight to modelManager.
 */
import { StyleSheet, View } from 'react-native';

import { DownloadProgress } from '@/core/downloads/DownloadProgress';
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ModelState } from '@/models/model.types';
import { isUnfinished } from '@/models/modelStates';

import { assistantName, GIB, MODEL_CONFIGS, type AssistantModel } from '../assistantModels';
import { modelManager } from '../modelManager';
import { assistantSheetTexts } from './assistantSheetTexts';

type Props = {
  model: AssistantModel;
  state: ModelState;
  /**
   * Wins over the recommendation: a card has room for one badge, and the one in use shows that
   * instead.
   */
  active: boolean;
  recommended: boolean;
  /** Why the phone can't run it, if so. */
  lacks?: 'memory' | 'storage';
  /**
   * Begins a download and also resumes a paused one, so whoever passes it has to cope with both.
   */
  onDownload: () => void;
  onDelete: () => void;
};

export function AssistantCard(props: Props) {
  const { model, state, active, recommended, lacks } = props;
  const t = useTexts(assistantSheetTexts);
  const name = assistantName(model);
  const { downloadSizeDisplay: size, needs } = MODEL_CONFIGS[model];
  const isPaused = isUnfinished(state);
  // The bin depends on this alone, not on what the phone lacks. A ready model that can't run here
  // thus loses its button for use but can still be deleted.
  const isReady = state.status === 'ready';
  // Progress runs from 0 to 1, so 0.426 becomes 43. The label and the bar share this number and
  // can't differ.
  const percent = Math.round(100 * state.progress);
  const label = t(isPaused ? 'assistant.paused_at' : 'assistant.downloading_percent', { percent });
  return (
    <Card style={styles.card}>
      <View style={styles.row}>
        <Text heading size="large" weight="bold">
          {name}
        </Text>
        {active ? (
          <Badge text={t('assistant.in_use')} />
        ) : (
          recommended && <Badge text={t('assistant.recommended')} />
        )}
        <View style={styles.gap} />
        {isReady && (
          <IconButton
            icon="trash"
            size={20}
            color="errorText"
            label={t('assistant.delete', { name })}
            onPress={props.onDelete}
          />
        )}
      </View>
      <Text color="textSecondary">{t(`assistant.${model}_description`)}</Text>
      {state.status === 'downloading' || isPaused ? (
        <DownloadProgress
          label={label}
          percent={percent}
          paused={isPaused}
          waitsForWifi={state.waitsForWifi}
          onPause={() => void modelManager.pauseDownload()}
          onResume={props.onDownload}
          onCancel={() => void modelManager.cancelDownload()}
        />
      ) : lacks ? (
        <Text size="small" color="textSecondary">
          {lacks === 'memory'
            ? t('assistant.not_compatible')
            : t('assistant.needs_storage', { size: formatDownloadBytes(needs.storage * GIB) })}
        </Text>
      ) : isReady ? (
        !active && (
          <Button
            wide
            kind="secondary"
            title={t('assistant.use', { name })}
            onPress={() => void modelManager.setActiveModel(model)}
          />
        )
      ) : (
        <Button
          wide
          icon="download"
          kind={recommended ? 'primary' : 'secondary'}
          title={t('assistant.download_size', { name, size })}
          onPress={props.onDownload}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  row: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: space.s },
  gap: { flex: 1 },
});
