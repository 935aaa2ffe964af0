/*
 * Offers the ways out of the conversation: translating, all commands, the search and the choice of
 * a voice. Translating unfolds in place, the others open something else. The tutorial can bring
 * two of them into sight, for which their views are measured inside the scroll view of the page.
 */
import { type RefObject, useRef, useState } from 'react';
import { type ScrollView, View } from 'react-native';

import { openSignIn } from '@/account/signIn/openSignIn';
import { useTexts } from '@/core/texts/useTexts';
import { TutorialTarget } from '@/core/tutorials/tutorialTargets';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import { revealAnchorSoon } from '@/core/ui/revealInScroll';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { screenTexts } from './screenTexts';

/** It knows the assistant's models and downloads: too much for the first view. */
const TranslateSection = lateView(() =>
  import('../welcome/TranslateSection').then((file) => file.TranslateSection),
);

const VOICE_CHOICE = '/voice-choice';
const open = (path: string) => void pushOnce(path);

type Props = {
  /** A guest's counts. */
  hasAccount: boolean;
  /**
   * True while a turn is active. The row with all commands stays open to presses even then.
   */
  disabled: boolean;
  /** The page that holds them. */
  scroll: RefObject<ScrollView | null>;
  /** Not where all that can be said stands on the page itself. */
  onShowCommands?: () => void;
};

/** Where the conversation leads beside itself. */
export function VoiceSections({ hasAccount, disabled, scroll, onShowCommands }: Props) {
  const t = useTexts(screenTexts);
  const [translates, setTranslates] = useState(false);
  const translate = useRef<View>(null);
  const search = useRef<View>(null);
  // Both refs are read through functions, so they are looked up when the scrolling happens and not
  // when it is asked for; by then a section may have changed its size.
  const reveal = (section: RefObject<View | null>) =>
    void revealAnchorSoon(
      () => section.current,
      () => scroll.current,
    );
  // Brings a section into sight for the tutorial and returns the way back, which jumps to the top
  // of the page without animation.
  const show = (section: RefObject<View | null>) => {
    reveal(section);
    return () => scroll.current?.scrollTo({ y: 0, animated: false });
  };
  // Here translates is still the value from before the press: false means the section is unfolding
  // now. Only then is it scrolled into sight; folding leaves the page where it is.
  const toggleTranslate = () => {
    setTranslates(!translates);
    if (!translates) reveal(translate);
  };
  // With an account the choice opens directly. A guest gets the sign-in first, and its onSuccess
  // leads on to the same page, so the press needn't be repeated.
  const chooseVoice = () =>
    hasAccount
      ? open(VOICE_CHOICE)
      : openSignIn({ reason: 'voice_commands', onSuccess: () => open(VOICE_CHOICE) });
  return (
    <>
      <TutorialTarget name="voiceTranslate" reveal={() => show(translate)}>
        <View ref={translate} collapsable={false}>
          <TranslateSection expanded={translates} onToggle={toggleTranslate} disabled={disabled} />
        </View>
      </TutorialTarget>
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
        <TutorialTarget name="voiceSearch" reveal={() => show(search)}>
          <View ref={search} collapsable={false}>
            <Row
              icon="search"
              title={t('audio.search_section_title')}
              text={t('audio.search_section_subtitle')}
              opens
              disabled={disabled}
              onPress={() => open('/search')}
              testID="voice-search-button"
            />
          </View>
        </TutorialTarget>
        <Row
          icon="speaker"
          title={t('audio.voice_section_title')}
          text={t('audio.voice_section_subtitle')}
          opens
          disabled={disabled}
          onPress={chooseVoice}
          testID="voice-choice-button"
        />
      </RowGroup>
    </>
  );
}
