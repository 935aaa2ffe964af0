/*
 * Turns the description that `downloadBubble` makes of a row and its present view into text,
 * progress, lines and buttons. No state is held here: a new view from the parent is enough to
 * change all of it. Presses go out through `onAction` under the name of their action, and the
 * parent decides what they do.
 */
import { StyleSheet, View } from 'react-native';

import { assistantName, MODEL_CONFIGS, type AssistantModel } from '@/assistant/assistantModels';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { downloadCenterTexts } from '@/saving/center/downloadCenterTexts';

import type { VoiceDownloadView } from '../commands/command.types';
import type { VoiceDownloadRow } from '../downloads/voiceDownloadViews';
import { downloadReplyTexts } from '../replies/downloadReplyTexts';
import { DownloadLine, RunningDownload } from './DownloadLines';
import { downloadBubble, type VoiceDownloadAction } from './downloadBubble';
import { Sentence } from './Sentence';

export type { VoiceDownloadAction };

type Props = {
  /**
   * What was asked and first answered. The view beside it is how the download stands now; without
   * one it counts as idle.
   */
  row: VoiceDownloadRow;
  view?: VoiceDownloadView;
  onAction: (action: VoiceDownloadAction) => void;
};

/**
 * Titles are looked up for all actions at once, so a button needs only its action's name to find
 * its words.
 */
function useButtonTitles() {
  const t = useTexts(commonTexts, downloadCenterTexts, downloadReplyTexts);
  // Names the model and its download size, so that one knows how much will be fetched before
  // pressing.
  const get = (model: AssistantModel) =>
    t('audio_reply.download_get_model', {
      name: assistantName(model),
      size: MODEL_CONFIGS[model].downloadSizeDisplay,
    });
  // With `satisfies`, an action added to the type but left without a title here fails to compile.
  return {
    resume: t('common.resume'),
    try_again: t('common.retry'),
    on_wifi: t('downloadCenter.on_wifi'),
    download_now: t('downloadCenter.download_now'),
    downloads: t('audio_reply.downloads_link'),
    manage: t('audio_reply.download_manage'),
    get_dessa: get('dessa'),
    get_nuvi: get('nuvi'),
  } satisfies Record<VoiceDownloadAction, string>;
}

function Bubble({ row, view, onAction }: Props) {
  const { colors } = useColors();
  const t = useTexts(downloadReplyTexts);
  const titles = useButtonTitles();
  // Everything that depends on the verdict or the state is settled in this call. What follows only
  // chooses colours and places.
  const { sentence, look, running, items, buttons, link } = downloadBubble(row, view);
  const isError = look === 'error';
  const ink = isError ? 'errorText' : 'text';
  // Made once, because it has two possible places: inside the running download, or last in the
  // bubble. `link` only picks the wording; either way the press reports `downloads`.
  const downloads = link && (
    <Text
      tinted
      size="small"
      weight="bold"
      color="primary"
      accessibilityRole="link"
      onPress={() => onAction('downloads')}
      style={styles.link}
    >
      {t(`audio_reply.${link}`)}
    </Text>
  );
  // The first button is the primary one, as the list begins with the likeliest action, except for
  // `manage`, which stays secondary even when it stands alone. Actions can serve as keys because
  // no list holds the same one twice.
  return (
    <View
      testID={`history-reply-bubble-${row.historyId}`}
      style={[
        styles.bubble,
        {
          backgroundColor: isError ? colors.errorBackground : colors.backgroundTertiary,
          borderColor: isError ? colors.error : colors.border,
        },
      ]}
    >
      <View style={styles.headline}>
        {look !== 'plain' && (
          <Icon
            name={isError ? 'error' : 'check-circle'}
            size={22}
            color={isError ? 'error' : 'success'}
          />
        )}
        <View style={styles.words}>
          <Sentence text={sentence.text} emphasis={sentence.emphasis} color={ink} />
          {!!sentence.detail && (
            <Text tinted size="small" color={ink}>
              {sentence.detail}
            </Text>
          )}
        </View>
      </View>
      {running && <RunningDownload {...running} link={downloads} />}
      {items.map((item, i) => (
        <DownloadLine key={i} {...item} />
      ))}
      {buttons.length > 0 && (
        <View style={styles.buttons}>
          {buttons.map((action, i) => (
            <Button
              key={action}
              small
              kind={i || action === 'manage' ? 'secondary' : 'primary'}
              title={titles[action]}
              onPress={() => onAction(action)}
            />
          ))}
        </View>
      )}
      {!running && downloads}
    </View>
  );
}

/** The answer to a request about downloads. It shows how they stand, for as long as it is in sight. */
export function VoiceDownloadBubble(props: Props) {
  // Its sentences are made outside of views, and don't follow a change of language by themselves.
  return <Bubble key={useLocale()} {...props} />;
}

/**
 * The words take the width that the icon leaves, so a long sentence wraps beside it, and buttons
 * that don't fit move to a second row.
 */
const styles = StyleSheet.create({
  bubble: {
    gap: space.m,
    padding: space.m,
    borderWidth: 1,
    borderRadius: radius.l,
  },
  headline: { flexDirection: 'row', gap: space.s },
  words: { flex: 1, gap: space.xs },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  link: { alignSelf: 'flex-end', paddingVertical: space.s },
});
