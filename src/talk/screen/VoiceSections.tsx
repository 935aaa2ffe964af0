import { useState } from 'react';

import { openSignIn } from '@/account/signIn/openSignIn';
import { useTexts } from '@/core/texts/useTexts';
import { hasScreen } from '@/core/ui/hasScreen';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { screenTexts } from './screenTexts';

/** They know the assistant's models and downloads: too much for the first view. */
const AssistantRow = lateView(() =>
  import('@/assistant/sheet/AssistantRow').then((file) => file.AssistantRow),
);
const TranslateSection = lateView(() =>
  import('../welcome/TranslateSection').then((file) => file.TranslateSection),
);

const SEARCH = '/search';
const VOICE_CHOICE = '/voice-choice';
const open = (path: string) => void pushOnce(path as '/');

type Props = {
  isSignedIn: boolean;
  disabled: boolean;
  /** Not where all that can be said stands on the page itself. */
  onShowCommands?: () => void;
};

/** Where the conversation leads beside itself. */
export function VoiceSections({ isSignedIn, disabled, onShowCommands }: Props) {
  const t = useTexts(screenTexts);
  const [translates, setTranslates] = useState(false);
  const chooseVoice = () =>
    isSignedIn
      ? open(VOICE_CHOICE)
      : openSignIn({ reason: 'voice_commands', onSuccess: () => open(VOICE_CHOICE) });
  return (
    <>
      <TranslateSection
        expanded={translates}
        onToggle={() => setTranslates(!translates)}
        disabled={disabled}
      />
      <RowGroup>
        {onShowCommands && (
          <Row
            icon="book"
            title={t('voiceCommands.learn_all')}
            text={t('audio.all_commands_subtitle')}
            opens
            onPress={onShowCommands}
            testID="learn-all-voice-commands"
          />
        )}
        {hasScreen(SEARCH) && (
          <Row
            icon="search"
            title={t('audio.search_section_title')}
            text={t('audio.search_section_subtitle')}
            opens
            disabled={disabled}
            onPress={() => open(SEARCH)}
            testID="voice-search-button"
          />
        )}
        <Row
          icon="speaker"
          title={t('audio.voice_section_title')}
          text={t('audio.voice_section_subtitle')}
          opens
          disabled={disabled}
          onPress={chooseVoice}
          testID="voice-choice-button"
        />
        <AssistantRow />
      </RowGroup>
    </>
  );
}
