import { session } from '@/core/session/session';
import { silence } from '../../lines/speakText';
import { cutText } from '../protocol/cutText';
import { type JoinPayload, parseJoinPayload } from '../protocol/joinPayload';
import { NICKNAME_MAX_LENGTH } from '../protocol/limits';
import {
  loadNickname,
  loadTravelerLanguage,
  saveNickname,
  saveTravelerLanguage,
} from './groupRecords';
import { groupState } from './groupState';
import { replayMessage } from './groupVoice';
import { createHandsFree } from './handsFree';
import { type Host, host, type HostOptions } from './hosting';
import { createInbox, type Inbox } from './inbox';
import type { Member } from './member.types';
import { leaveGroup, openGroup, type OpenGroup } from './openGroup';
import { createPressToTalk } from './pressToTalk';
import { sendOnce } from './sendOnce';
import { createSpokenLines } from './spokenLines';
import { travel, type Traveller } from './travelling';

function takePart(group: OpenGroup, inbox: Inbox, member: Member) {
  const send = sendOnce(group, member.send);
  const lines = createSpokenLines(group, send);
  return {
    inbox,
    member,
    send,
    pressToTalk: createPressToTalk(group, lines),
    handsFree: createHandsFree(group, lines),
  };
}

/** What this phone does in the group that it is in. */
let here: ReturnType<typeof takePart> | null = null;
let hosting: Host | null = null;
let travelling: Traveller | null = null;

function enter(group: OpenGroup, inbox: Inbox, member: Member): void {
  here = takePart(group, inbox, member);
  group.onEnd(() => (here = hosting = travelling = null));
}

/** False when no traveller could reach this phone, or it has joined another group meanwhile. */
async function hostGroup(
  language: string,
  name?: string,
  hotspot?: HostOptions['hotspot'],
  reuse?: HostOptions['reuse'],
): Promise<boolean> {
  const group = openGroup({ myLanguage: language });
  const inbox = createInbox(group);
  try {
    const guide = await host(group, inbox, { language, name: name?.trim(), hotspot, reuse });
    if (!guide) return false;
    enter(group, inbox, guide);
    hosting = guide;
    return true;
  } catch (error) {
    console.error('[GroupTranslation] server start failed:', error);
    if (group.isOpen()) leaveGroup({ error: 'server_start_failed' });
    return false;
  }
}

/**
 * Takes a link, a typed code or what was read from one. Without a name the stored one is used; null is
 * none. False when the code is none, and then nothing else changes.
 */
function joinGroup(code: JoinPayload | string, language: string, name?: string | null): boolean {
  const payload = typeof code === 'string' ? parseJoinPayload(code) : code;
  if (!payload) {
    groupState.setState({ error: 'invalid_code' });
    return false;
  }
  const { hostLanguage, name: groupName, ip, port, secret } = payload;
  const myName = name?.trim() || null;
  const { session: shown } = groupState.state;
  if (shown?.secret === secret && travelling?.moveTo(payload)) {
    // What waits to be sent goes there.
    groupState.setState({ session: { ...shown, ip, port } });
    if (name !== undefined) showName(myName);
    return true;
  }
  const group = openGroup({
    isActive: true,
    role: 'traveler',
    connectionState: 'connecting',
    myLanguage: language,
    myName,
    myClientId: -1,
    session: { hostLanguage, name: groupName, ip, port, secret },
  });
  const inbox = createInbox(group);
  const traveller = travel(group, inbox, payload, myName ?? undefined);
  enter(group, inbox, traveller);
  travelling = traveller;

  void loadTravelerLanguage().then((kept) => {
    if (kept && group.isOpen() && groupState.state.myLanguage === language) readIn(kept);
  });
  if (name === undefined)
    void loadNickname().then((kept) => {
      if (!kept || !group.isOpen() || groupState.state.myName) return;
      showName(kept);
    });
  return true;
}

function showName(myName: string | null): void {
  groupState.setState({ myName });
  here?.member.setName(myName);
}

function readIn(myLanguage: string): void {
  if (groupState.state.myLanguage === myLanguage) return;
  groupState.setState({ myLanguage });
  here?.inbox.readAnew();
  void here?.handsFree.followLanguage();
}

// What was said is nobody else's.
session.onLeaving('account', { forget: () => leaveGroup() });

/**
 * A chat between phones on one Wi-Fi, without the internet: everybody writes, speaks, reads and hears
 * in their own language. A phone is in one group at a time, as its guide or as a traveller.
 */
export const groupTranslationService = {
  getState: groupState.getState,
  onStateChange: groupState.subscribe,

  hostGroup,
  joinGroup,
  endGroup: (): void => leaveGroup(),
  leaveGroup: (): void => leaveGroup(),

  setHostLanguage(language: string): void {
    const { session: shown } = groupState.state;
    if (!hosting) return;
    hosting.setLanguage(language);
    groupState.setState({ session: shown && { ...shown, hostLanguage: language } });
    readIn(language);
  },
  /** Also for the groups that this phone joins later. */
  async setMyLanguage(language: string): Promise<void> {
    readIn(language);
    await saveTravelerLanguage(language);
  },
  async setMyName(name: string): Promise<void> {
    const myName = cutText(name.trim(), NICKNAME_MAX_LENGTH) || null;
    showName(myName);
    await saveNickname(myName);
  },

  /** False when the text can't go any more: then it should stay where it was written. */
  async sendText(text: string): Promise<boolean> {
    if (!here?.send(text, groupState.state.myLanguage)) return false;
    groupState.setState({ turnState: 'idle', partialText: '', missedTurnAt: null });
    return true;
  },
  replayMessage,
  toggleTtsMuted(): void {
    groupState.setState({ ttsMuted: !groupState.state.ttsMuted });
    if (groupState.state.ttsMuted) silence();
  },
  clearError: (): void => groupState.setState({ error: null }),
  clearSilentBlocked: (): void => groupState.setState({ silentBlocked: false }),

  async startListening(): Promise<void> {
    if (!here?.handsFree.isOn()) await here?.pressToTalk.start();
  },
  /** What was said is sent. */
  async stopListening(): Promise<void> {
    await here?.pressToTalk.stop();
  },
  /** Answers the end of what was said, to be written on. */
  stopListeningToDraft: async (): Promise<string> => (await here?.pressToTalk.stopToDraft()) ?? '',
  cancelListening: (): void => here?.pressToTalk.cancel(),
  async toggleAutoListening(): Promise<void> {
    if (here?.handsFree.isOn()) return here.handsFree.stop();
    here?.pressToTalk.cancel();
    await here?.handsFree.start();
  },
  stopHandsFree: (): void => here?.handsFree.stop(),
};
