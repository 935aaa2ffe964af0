import { whenAssistantComes } from '@/assistant/whenAssistantComes';
import { session } from '@/core/session/session';
import { refreshSpeechContext } from '@/hearing/turns/speechContext';
import { clock } from '@/platform/clock/clock';
import type { LiveTranslationSession, Speaker } from '../kept/liveSession.types';
import { newId } from '../lines/newId';
import { createConversation, type Conversation } from './conversation';
import type { TurnOutput } from './deliverTranslation';
import { leaveFloor } from './floor';
import { guideMode } from './guideMode';
import { hooks } from './hooks';
import { liveState, NO_COMPLAINTS } from './liveState';
import { liveVoice } from './liveVoice';
import { pushToTalk } from './pushToTalk';
import { translateTypedText } from './typedText';
import { translateWaiting } from './waitingTurns';

/** The same text within this time was sent twice by mistake. */
const ECHO = 2000;

type Languages = Pick<LiveTranslationSession, 'userLanguage' | 'otherLanguage'>;

/** The one that is shown. It stays after its end, until the next one begins. */
let shown: Conversation | null = null;
/** All since the app has started: one that is opened again may still be at work. */
const known = new Map<string, Conversation>();
let lastText = { text: '', at: -Infinity };

whenAssistantComes(() => {
  liveState.setState({ needsAssistantDownload: undefined });
  known.forEach(translateWaiting);
});

function show(conversation: Conversation, { userLanguage, otherLanguage }: Languages): void {
  end();
  // Names of places are what recognisers get wrong.
  void refreshSpeechContext();
  shown = conversation;
  lastText = { text: '', at: -Infinity };
  liveState.setState({
    isActive: true,
    userLanguage,
    otherLanguage,
    turns: conversation.turns(),
    ttsMuted: true,
  });
  translateWaiting(conversation);
}

function create(begun: Pick<LiveTranslationSession, 'id' | 'startedAt' | 'turns'>): Conversation {
  const made: Conversation = createConversation(begun, () => {
    if (shown === made) liveState.setState({ turns: made.turns() });
  });
  known.set(made.id, made);
  return made;
}

function start(userLanguage: string, otherLanguage: string): void {
  const conversation = create({ id: newId(), startedAt: clock.now(), turns: [] });
  show(conversation, { userLanguage, otherLanguage });
}

/** It may go on. But a phone ends apps that nobody looks at, so it is kept already. */
function pause(): void {
  leaveFloor();
  const { isActive, userLanguage, otherLanguage } = liveState.state;
  if (isActive) shown?.leave({ userLanguage, otherLanguage, endedAt: clock.now() });
}

function end(): void {
  pause();
  liveState.setState({ isActive: false, ...NO_COMPLAINTS });
}

/** What was said until now stays in the languages in which it was said. */
function changeLanguages(languages: Partial<Languages>): void {
  liveState.setState({ ...languages, ...NO_COMPLAINTS });
  if (liveState.state.guideMode) guideMode.listenAnew();
}

/** The conversation, where something can be said in it. */
const open = () => (liveState.state.isActive ? shown : null);

async function submit(text: string, speaker: Speaker, output: TurnOutput): Promise<void> {
  const said = text.trim();
  const conversation = open();
  if (!said || !conversation || liveState.state.guideMode) return;
  const at = clock.running();
  if (said === lastText.text && at - lastText.at < ECHO) return;
  lastText = { text: said, at };
  conversation.goOn();
  await translateTypedText(conversation, said, speaker, output);
}

async function listen(speaker: Speaker, output?: TurnOutput): Promise<void> {
  const conversation = open();
  conversation?.goOn();
  if (conversation) await pushToTalk.start(conversation, speaker, output);
}

session.onLeaving('account', {
  forget() {
    leaveFloor({ isDropped: true });
    known.forEach((conversation) => conversation.clear());
    known.clear();
    shown = null;
    liveState.setState({ isActive: false, turns: [], ...NO_COMPLAINTS });
  },
});

/** Two people talk through one phone, each in their own language. */
export const liveTranslationService = {
  getState: liveState.getState,
  onStateChange: liveState.subscribe,

  /** It begins muted. One that is open is kept first. */
  startSession: start,
  ensureSession(): void {
    const { userLanguage, otherLanguage } = liveState.state;
    if (!open()) start(userLanguage, otherLanguage);
  },
  /** The languages of last time. They come too late once something was said. */
  offerLanguages(userLanguage: string, otherLanguage: string): void {
    const { turns, turnState } = liveState.state;
    if (!open()) start(userLanguage, otherLanguage);
    else if (!turns.length && turnState === 'idle')
      changeLanguages({ userLanguage, otherLanguage });
  },
  /** Silent at once. What is still being translated is kept when it is done. */
  endSession: end,
  /** Nobody looks: nothing listens or speaks on, and what was heard is still translated. */
  pause,
  /** Goes on with a conversation that was kept. One that is open is kept first. */
  loadFromHistory(kept: LiveTranslationSession): void {
    if (open()?.id !== kept.id) show(known.get(kept.id) ?? create(kept), kept);
  },

  startListeningUser: ({ output }: { output?: TurnOutput } = {}) => listen('user', output),
  startListeningOther: ({ output }: { output?: TurnOutput } = {}) => listen('other', output),
  /** The last words still come. */
  stopListening(): void {
    if (liveState.state.guideMode) leaveFloor();
    else pushToTalk.stop();
  },
  /** What was heard and not translated yet is dropped. */
  cancelListening: (): void => leaveFloor({ isDropped: true }),
  async toggleGuideMode(): Promise<void> {
    if (liveState.state.guideMode) return leaveFloor();
    const conversation = open();
    conversation?.goOn();
    if (conversation) await guideMode.start(conversation);
  },
  stopGuideMode(): void {
    if (liveState.state.guideMode) leaveFloor();
  },
  toggleTtsMuted(): void {
    liveState.setState({ ttsMuted: !liveState.state.ttsMuted });
    if (liveState.state.ttsMuted) liveVoice.silence();
  },
  clearSpeechUnavailable(): void {
    if (liveState.state.speechUnavailable) liveState.setState({ speechUnavailable: undefined });
  },

  swapLanguages(): void {
    const { userLanguage, otherLanguage } = liveState.state;
    changeLanguages({ userLanguage: otherLanguage, otherLanguage: userLanguage });
  },
  setUserLanguage: (userLanguage: string): void => changeLanguages({ userLanguage }),
  setOtherLanguage: (otherLanguage: string): void => changeLanguages({ otherLanguage }),

  /** Ends when the text was translated and heard. */
  submitTypedText: (text: string, speaker: Speaker) => submit(text, speaker, 'phone'),
  submitTextForWatch: (text: string, speaker: Speaker) => submit(text, speaker, 'watch'),

  /** Empties the open conversation. What the history keeps stays there. */
  clearHistory(): void {
    leaveFloor({ isDropped: true });
    shown?.clear();
  },
  getConversationText: (): string =>
    liveState.state.turns
      .map(
        ({ speaker, originalText, translatedText }) =>
          `${speaker === 'user' ? 'You' : 'Other'}: ${originalText}\n→ ${translatedText}`,
      )
      .join('\n\n'),

  // Each answers what takes the function away again.
  setSilentModeCheck: hooks.isSilent.lend,
  setSilentModeAlert: hooks.silentAlert.lend,
  setOnTurnCompletedForWatch: hooks.watch.lend,
};
