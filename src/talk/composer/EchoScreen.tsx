/*
 * Takes an utterance from the panel in the footer, puts it on top of a list and speaks it at once;
 * tapping a line speaks it again. Each line keeps the language that was set when it was handed
 * over, so a later change doesn't alter how older lines sound. The text beside the microphone icon
 * tells which voice spoke or how speaking failed.
 */
import { useState } from 'react';

import { EmptyState } from '@/core/ui/EmptyState';
import { IconButton } from '@/core/ui/IconButton';
import { pushOnce } from '@/core/ui/pushOnce';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { Screen } from '@/core/ui/Screen';
import { useAudioLanguage } from '@/hearing/speechLanguage';
import { playSoundFile } from '@/speaking/playSoundFile';
import { ttsProvider } from '@/speaking/ttsProvider';
import { useStopAudioOnBlur } from '@/speaking/useStopAudioOnBlur';

import { AudioInputPanel } from './AudioInputPanel';
import { VoiceLanguageHeaderButton } from './VoiceLanguageHeaderButton';

interface Said {
  text: string;
  language?: string;
}

/** For developers: writes down what it hears, and says it back. */
export function EchoScreen() {
  const { speechLanguage: language } = useAudioLanguage();
  const [lines, setLines] = useState<Said[]>([]);
  const [outcome, setOutcome] = useState('Say something, and hear it again.');
  useStopAudioOnBlur();

  // This `language` hides the screen's own, so a tapped line is spoken in the language stored with
  // it.
  function sayBack({ text, language }: Said): void {
    // The backend is asked for when speech starts, not when it is requested, so the message names
    // the one active at that moment.
    const onStart = () =>
      setOutcome(
        ttsProvider.getActiveBackend() === 'kokoro'
          ? 'The chosen voice speaks, from a sound file.'
          : 'The phone’s own voice speaks.',
      );
    ttsProvider
      .speak(text, { language, onStart, play: playSoundFile })
      .catch((error) => setOutcome(String(error)));
  }
  return (
    <Screen
      back
      title="Echo"
      actions={
        <>
          <VoiceLanguageHeaderButton />
          <IconButton
            icon="speaker"
            label="Choose a voice"
            onPress={() => void pushOnce('/voice-choice')}
          />
        </>
      }
      footer={
        <AudioInputPanel
          onTranscribed={(text) => {
            // New lines go in front, which is why the keys count down: of three lines the newest
            // has key 3 and the oldest 1, and each keeps its key when a fourth arrives.
            setLines((before) => [{ text, language }, ...before]);
            sayBack({ text, language });
          }}
        />
      }
    >
      <EmptyState icon="mic" text={outcome} />
      {lines.length > 0 && (
        <RowGroup>
          {lines.map((line, i) => (
            <Row
              key={lines.length - i}
              icon="play"
              title={line.text}
              text={line.language}
              onPress={() => sayBack(line)}
            />
          ))}
        </RowGroup>
      )}
    </Screen>
  );
}
