/*
 * Lays out the talk screen and joins its parts around one conversation, which useConversation
 * creates and every part reads. On a split view the turns and sections scroll in one half, while
 * the head and the composer stand in the other; else all of it is one column with the composer
 * over its end. The height that the composer reports decides how much room the column leaves below
 * and how high the jump button floats.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { openSignIn, type SignInRequest } from '@/account/signIn/openSignIn';
import { JumpToLatestButton } from '@/core/ui/JumpToLatestButton';
import { TABLET_MAX_FORM_WIDTH } from '@/core/ui/layout';
import { lateView } from '@/core/ui/lateView';
import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { useSplitView, useTabClearance, useTablet } from '@/core/ui/useLayout';
import { DISMISS_MODE, KeyboardAwareScrollView } from '@/platform/screen/keyboard';

import { COMPOSER_FADE_HEIGHT, COMPOSER_HEIGHT } from '../composer/VoiceComposer';
import { RecentChats } from './RecentChats';
import { TalkComposer } from './TalkComposer';
import { useConversation } from './useConversation';
import { useVoicePage } from './useVoicePage';
import { VoiceHeader } from './VoiceHeader';
import { VoiceHero } from './VoiceHero';
import { VoicePickers } from './VoicePickers';
import { VoiceSections } from './VoiceSections';

/**
 * Both views come from the same module, so loading one brings the other.
 */
const AllCommands = lateView(() => import('./AllCommands').then((file) => file.AllCommands));
const CommandPage = lateView(() => import('./AllCommands').then((file) => file.CommandPage));

/** The first screen: a conversation with the app, and all that it can be asked for. */
export function VoiceScreen() {
  const { colors } = useColors();
  const { isTablet } = useTablet();
  const { isSplitView } = useSplitView();
  const bottom = useTabClearance(0);
  const { top } = useSafeAreaInsets();
  const talk = useConversation();
  const { audio, conversation, hasAccount } = talk;
  // A first guess, until the composer reports its real height through onHeight.
  const [composerHeight, setComposerHeight] = useState(COMPOSER_HEIGHT);
  // How much of the turns is covered from below. In a split view the composer stands in the other
  // half: with a bottom of 50 and a composer of 80 it is 50 there, and 130 in a single column.
  const obscured = isSplitView ? bottom : bottom + composerHeight;
  const page = useVoicePage(talk, obscured);
  // Whether the page with all commands is open. Only the row in VoiceSections opens it, and that
  // row is missing where the commands stand on the page.
  const [learning, setLearning] = useState(false);

  const commands = {
    signedIn: hasAccount,
    // The page of commands is closed first, so that it doesn't cover the sign-in. Where the
    // commands stand on the page itself, closing changes nothing.
    onGatedPress(reason: SignInRequest['reason']): void {
      setLearning(false);
      openSignIn({ reason });
    },
    onRunCommand(request: string): void {
      setLearning(false);
      conversation.runExample(request);
    },
  };
  // The fade above the composer counts too, so the last turn can be scrolled clear of both.
  const roomBelow = { paddingBottom: bottom + composerHeight + COMPOSER_FADE_HEIGHT };
  // Goes to whichever scroll view holds the turns: a plain one in the split view, the
  // keyboard-aware one else. The cast lets one ref fit both types. With 'handled', a press on a
  // button works at once while the keyboard is open, instead of only closing it.
  const scrolling = {
    ref: page.scroll as never,
    ...page.scrollEvents,
    scrollEventThrottle: 100,
    keyboardShouldPersistTaps: 'handled',
    keyboardDismissMode: DISMISS_MODE,
    showsVerticalScrollIndicator: false,
  } as const;
  const head = (
    <>
      <VoiceHeader muted={talk.muted} onToggleMute={talk.toggleMute} />
      <VoiceHero talk={talk} />
    </>
  );
  // On a phone a row opens the commands as a page; on a tablet or in a split view they stand here,
  // folded in the split view to leave room for the turns.
  const rest = (
    <>
      <VoiceSections
        hasAccount={hasAccount}
        disabled={audio.isActive}
        scroll={page.scroll}
        onShowCommands={isTablet || isSplitView ? undefined : () => setLearning(true)}
      />
      {(isTablet || isSplitView) && <AllCommands folds={isSplitView} {...commands} />}
      {page.hasTurns && (
        <RecentChats
          talk={talk}
          anchor={page.turns}
          scroll={page.scroll}
          onLayout={page.jump.onAnchorLayout}
          onToggle={page.toggleTurns}
        />
      )}
    </>
  );
  // Floats just above what covers the turns. Something unseen shows it even when the jump alone
  // wouldn't.
  const jump = (
    <JumpToLatestButton
      visible={page.jump.visible || page.jump.hasUnseen}
      hasUnseen={page.jump.hasUnseen}
      bottom={obscured + space.s}
      onPress={page.jump.jump}
      testID="voice-jump-to-latest"
    />
  );
  const composer = (
    <TalkComposer talk={talk} field={page.field} bottom={bottom} onHeight={setComposerHeight} />
  );

  // Later siblings are drawn over earlier ones, so the jump button comes after the scroll view,
  // and the sheets come last.
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]}>
      {isSplitView ? (
        <View style={styles.split}>
          <View style={[styles.half, styles.ruled, { borderColor: colors.border }]}>
            <ScrollView
              {...scrolling}
              contentContainerStyle={[
                styles.column,
                { paddingTop: top + space.l, paddingBottom: bottom + space.l },
              ]}
            >
              {rest}
            </ScrollView>
            {jump}
          </View>
          <View style={styles.half}>
            <KeyboardAwareScrollView
              keyboardShouldPersistTaps="handled"
              contentContainerStyle={[styles.column, roomBelow]}
            >
              {head}
            </KeyboardAwareScrollView>
            {composer}
          </View>
        </View>
      ) : (
        <>
          <KeyboardAwareScrollView
            {...scrolling}
            contentContainerStyle={[styles.column, roomBelow]}
          >
            {head}
            {rest}
          </KeyboardAwareScrollView>
          {composer}
          {jump}
        </>
      )}
      <VoicePickers talk={talk} />
      {learning && <CommandPage onClose={() => setLearning(false)} {...commands} />}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  split: { flex: 1, flexDirection: 'row' },
  half: { flex: 1, minWidth: 0 },
  ruled: { borderEndWidth: StyleSheet.hairlineWidth },
  column: {
    width: '100%',
    maxWidth: TABLET_MAX_FORM_WIDTH,
    alignSelf: 'center',
    paddingHorizontal: space.l,
    gap: space.l,
  },
});
