/*
 * Lays out the sheet's content: a line on how things stand, a card for each model shown, the voice
 * download and the Wi-Fi switch. useAssistants supplies the states, what the phone can do and the
 * two actions, which are bound here to each card's model. While the capability is still loading,
 * both models are listed and 'nuvi' passes as the recommended one.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Icon } from '@/core/ui/Icon';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { ASSISTANT_MODELS, assistantName, type AssistantModel } from '../assistantModels';
import { lackOf } from '../deviceCapability';
import { AssistantCard } from './AssistantCard';
import { assistantSheetTexts } from './assistantSheetTexts';
import { useAssistants } from './useAssistants';
import { HearingDownloadCard } from './HearingDownloadCard';
import { WifiSwitch } from './WifiSwitch';

/** The larger one knows more, and comes first unless the phone can't run it. */
function inOrder(recommended?: AssistantModel | 'none'): AssistantModel[] {
  // Copied first, since reverse() works in place and would turn round the shared list for
  // everyone.
  const order = [...ASSISTANT_MODELS].reverse();
  // Turned round twice, the list is back in its declared order. With 'none' or no answer yet it
  // stays reversed.
  return recommended === 'dessa' ? order.reverse() : order;
}

/** The assistants that work without a network, each with what can be done with it. */
export function Assistants() {
  const t = useTexts(assistantSheetTexts);
  const { activeModel, models, capability, download, remove } = useAssistants();
  // What takes up room can be removed, also where nothing runs any more.
  const shown = inOrder(capability?.recommendedModel).filter(
    (model) => capability?.canRunAI !== false || models[model].progress > 0,
  );
  // Only a running download counts here. A paused one leaves the subtitle to the active model, or
  // to the invitation to choose.
  const arriving = shown.find((model) => models[model].status === 'downloading');
  const subtitle = arriving
    ? t('assistant.subtitle_downloading', { name: assistantName(arriving) })
    : activeModel === 'none'
      ? t('assistant.subtitle_choose')
      : t('assistant.subtitle_active', { name: assistantName(activeModel) });
  return (
    <View style={styles.sheet}>
      {capability?.lacks ? (
        <Banner kind="warning" text={t(`assistant.lacks_${capability.lacks}`)} />
      ) : (
        <Text>{subtitle}</Text>
      )}
      {shown.map((model) => (
        <AssistantCard
          key={model}
          model={model}
          state={models[model]}
          active={activeModel === model}
          recommended={(capability?.recommendedModel ?? 'nuvi') === model}
          lacks={capability ? lackOf(model, capability) : undefined}
          onDownload={() => void download(model)}
          onDelete={() => remove(model)}
        />
      ))}
      <HearingDownloadCard />
      <RowGroup>
        <WifiSwitch />
      </RowGroup>
      <View style={styles.note}>
        <Icon name="lock" size={16} color="textSecondary" />
        <Text size="small" color="textSecondary">
          {t('assistant.on_device_note')}
        </Text>
      </View>
    </View>
  );
}

/**
 * The gap sets the distance between all the blocks, so the cards carry no margins.
 */
const styles = StyleSheet.create({
  sheet: { gap: space.l },
  note: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
