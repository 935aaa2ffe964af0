import { StyleSheet, View } from 'react-native';

import { DownloadProgress } from '@/core/downloads/DownloadProgress';
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { storeTexts } from '@/core/downloads/storeTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { assistantName, GIB, MODEL_CONFIGS, type AssistantModel } from '../assistantModels';
import { modelManager } from '../modelManager';
import type { ModelStatus } from '../modelState';
import { assistantSheetTexts } from './assistantSheetTexts';

type Props = {
  model: AssistantModel;
  status: ModelStatus;
  active: boolean;
  recommended: boolean;
  /** Why the phone can't run it, if so. */
  lacks?: 'memory' | 'storage';
  /** Of a running download, from 0 to 1. */
  progress: number;
  /** It rests until the phone is on Wi-Fi. */
  waitsForWifi?: boolean;
  /** Of one that has stopped. */
  pausedAt?: number;
  onDownload: () => void;
  onCancel: () => void;
  onDelete: () => void;
};

export function AssistantCard(props: Props) {
  const { model, status, active, recommended, lacks, progress, pausedAt } = props;
  const t = useTexts(assistantSheetTexts, storeTexts);
  const name = assistantName(model);
  const { downloadSizeDisplay: size, needs } = MODEL_CONFIGS[model];
  const isRunning = status === 'downloading';
  const isPaused = !isRunning && pausedAt !== undefined && status !== 'ready';
  const percent = Math.round(100 * ((isPaused ? pausedAt : progress) ?? 0));
  const running = props.waitsForWifi
    ? 'downloadCenter.waits_for_wifi'
    : 'assistant.downloading_percent';
  const label = t(isPaused ? 'assistant.paused_at' : running, { percent });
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
        {status === 'ready' && (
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
      {isRunning || isPaused ? (
        <DownloadProgress
          label={label}
          percent={percent}
          paused={isPaused}
          onPause={() => void modelManager.pauseDownload()}
          onResume={props.onDownload}
          onCancel={props.onCancel}
        />
      ) : status === 'ready' ? (
        !active &&
        !lacks && (
          <Button
            wide
            kind="secondary"
            title={t('assistant.use', { name })}
            onPress={() => void modelManager.setActiveModel(model)}
          />
        )
      ) : !lacks ? (
        <Button
          wide
          icon="download"
          kind={recommended ? 'primary' : 'secondary'}
          title={t('assistant.download_size', { name, size })}
          onPress={props.onDownload}
        />
      ) : (
        <Text size="small" color="textSecondary">
          {lacks === 'memory'
            ? t('assistant.not_compatible')
            : t('assistant.needs_storage', { size: formatDownloadBytes(needs.storage * GIB) })}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  row: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: space.s },
  gap: { flex: 1 },
});
