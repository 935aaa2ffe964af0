/*
 * Draws one finished or growing turn as a bubble with two panels, the original above its
 * translation, and a dashed bubble for words still being spoken. Where there are no words to show,
 * a notice takes their place, written in the language of whoever should read it. The panel keeps
 * the name of the conversation's language even then, so the language of the text and that of its
 * heading are passed separately.
 */
import { IconButton } from '@/core/ui/IconButton';
import { Text } from '@/core/ui/Text';
import { useTexts } from '@/core/texts/useTexts';
import { useIsMicrophoneOn } from '@/hearing/turns/microphoneOn';
import type { Speaker, TranslationTurn } from '@/translate/kept/liveSession.types';

import { Bubble, BubblePanel } from './Bubble';
import { liveTexts } from './liveTexts';
import { opposite, SIDE_COLORS, useSideTexts } from './sides';

/**
 * Describes the lower panel. The flags outrank the text: an unavailable translation shows a notice
 * whatever the text holds, and a growing one has no replay button.
 */
type TranslationProps = {
  /** Who has spoken. The translation is for the other one. */
  speaker: Speaker;
  language: string;
  text: string;
  grows?: boolean;
  unavailable?: boolean;
  /** The assistant that is still being loaded. */
  warming?: string | null;
  onReplay?: () => void;
  isSilent?: boolean;
};

function Translation({
  speaker,
  language,
  text,
  grows,
  unavailable,
  warming,
  onReplay,
  isSilent,
}: TranslationProps) {
  // Used for the label of the replay button, while the words in the panel come from the reader's
  // own texts below.
  const t = useTexts(liveTexts);
  // A failure is for whoever holds the phone, and can do something about it.
  const reader = useSideTexts(unavailable ? 'user' : opposite(speaker), language);
  // Shown while a translation grows and has no text yet. If an assistant is being loaded, the
  // notice names it.
  const waiting = warming
    ? reader.t('live_translate.warming_up', { model: warming })
    : reader.t('translate.translating');
  // Unavailable comes first, because such a turn can still carry text: "ほげほげ" that could not be
  // translated stands there as it was said, and the notice is shown instead. An empty text that no
  // longer grows stays empty.
  const told = unavailable
    ? reader.t('live_translate.translation_unavailable')
    : text || (grows ? waiting : '');
  // Tells a real translation from a notice. It decides the language in which the text is set, the
  // fainter colour and whether a replay is offered, so a notice can't be replayed.
  const isText = !unavailable && !!text;
  return (
    <BubblePanel
      side={speaker}
      tag={language}
      language={isText ? language : reader.locale}
      text={told}
      quiet={!isText}
      grows={grows}
      trailing={
        onReplay &&
        isText &&
        !grows && (
          <IconButton
            icon={isSilent ? 'speaker-off' : 'speaker'}
            size={20}
            color={SIDE_COLORS[speaker].fill}
            label={t('live_translate.replay')}
            onPress={onReplay}
          />
        )
      }
    />
  );
}

type Props = {
  turn: TranslationTurn;
  onReplay?: (turn: TranslationTurn) => void;
  isSilent?: boolean;
  warming?: string | null;
  wide?: boolean;
};

/** What somebody has said, and its translation below. */
export function ConversationBubble({ turn, onReplay, isSilent, warming, wide }: Props) {
  const { speaker, sourceLanguage, targetLanguage, translationState: state } = turn;
  // The note that the words are being checked is for the person who said them, so it is taken from
  // the speaker's side and not from the reader's.
  const own = useSideTexts(speaker, sourceLanguage);
  return (
    <Bubble side={speaker} wide={wide}>
      <BubblePanel isSource side={speaker} language={sourceLanguage} text={turn.originalText}>
        {turn.captureState === 'verifying' && (
          <Text size="small" color="buttonText">
            {own.t('live_translate.checking')}
          </Text>
        )}
      </BubblePanel>
      <Translation
        speaker={speaker}
        language={targetLanguage}
        text={turn.translatedText}
        grows={state === 'pending' || state === 'streaming'}
        unavailable={state === 'unavailable'}
        warming={warming}
        isSilent={isSilent}
        onReplay={onReplay && (() => onReplay(turn))}
      />
    </Bubble>
  );
}

type CapturedProps = {
  side: Speaker;
  language: string;
  text: string;
  wide?: boolean;
};

/**
 * Marks that close a sentence in several scripts, looked for at the very end. "Hello" becomes
 * "Hello…", while "駅はどこですか。" stays as it is, and a text that ends in "…" gets no second one.
 */
const ENDED = /[.!?…。！？؟]$/;

/** The words so far, while somebody speaks. */
export function CapturedTextBubble({ side, language, text, wide }: CapturedProps) {
  const { t, locale } = useSideTexts(side, language);
  // Until the microphone is really on, the empty bubble asks the speaker to wait, so that the
  // first words are not lost.
  const isOn = useIsMicrophoneOn();
  // Text and language are chosen together: heard words go with the spoken language, a notice with
  // the locale it is written in. Both are spread into the panel below.
  const heard = text
    ? { language, text: ENDED.test(text) ? text : `${text}…` }
    : { language: locale, text: t(isOn ? 'audio.listening' : 'audio.wait_to_speak') };
  return (
    <Bubble passing side={side} wide={wide}>
      <BubblePanel side={side} tag={language} quiet={!text} {...heard} />
    </Bubble>
  );
}
