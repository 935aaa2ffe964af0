import { clock } from '@/platform/clock/clock';
import { keepAwake } from '@/platform/screen/keepAwake';
import { sockets } from '@/platform/sockets/sockets';
import { generateSecret } from '../protocol/generateSecret';
import { GroupTranslationServer } from '../protocol/groupServer';
import { HOST_SENDER_ID } from '../protocol/limits';
import { type HotspotCredentials, type LastHostedGroup, loadNickname } from './groupRecords';
import { groupState } from './groupState';
import type { Inbox } from './inbox';
import type { Member } from './member.types';
import type { OpenGroup } from './openGroup';
import { keptJoins, loadUsedJoins } from './usedJoins';

/** The address that older phones have on their own hotspot. */
const FALLBACK_HOTSPOT_IP = '192.168.43.1';
const LOOK_AGAIN_EVERY = 5000;
/** Messages are only numbered anew when this app was started again, and then it has none. */
const RUN = 1;

export interface HostOptions {
  language: string;
  name?: string;
  hotspot?: HotspotCredentials;
  /** Of a group that was hosted before: its travellers come back by themselves. */
  reuse?: Pick<LastHostedGroup, 'secret' | 'port'>;
}

export interface Host extends Member {
  setLanguage(language: string): void;
}

async function ownAddress(): Promise<{ ip: string; isKnown: boolean }> {
  const ip = await sockets.ownAddress().catch(() => null);
  if (ip) return { ip, isKnown: true };
  console.warn(
    `[GroupTranslation] could not read the device LAN IP — falling back to ${FALLBACK_HOTSPOT_IP}`,
  );
  return { ip: FALLBACK_HOTSPOT_IP, isKnown: false };
}

/** A hotspot that the guide turns on only now gives the phone another address, for travellers to scan. */
function followAddress(group: OpenGroup): void {
  const look = async () => {
    const ip = await sockets.ownAddress().catch(() => null);
    const { session, ipUnverified } = groupState.state;
    if (ip && session && (ipUnverified || ip !== session.ip))
      group.show({ session: { ...session, ip }, ipUnverified: false });
  };
  group.onEnd(clock.every(LOOK_AGAIN_EVERY, () => void look()));
}

/** Fails when no traveller could reach this phone. Null when the phone has left the group meanwhile. */
export async function host(
  group: OpenGroup,
  inbox: Inbox,
  { language, name, hotspot, reuse }: HostOptions,
): Promise<Host | null> {
  const myName = await loadNickname();
  // Travellers who wait for their guide are in as soon as the phone listens.
  const { ip, isKnown } = await ownAddress();
  const former = /^[a-z\d]{4,16}$/i.test(reuse?.secret ?? '') ? await loadUsedJoins() : null;
  // Where nobody knows which joins were used, a new code keeps out who has recorded them.
  const secret = former ? reuse!.secret : generateSecret();
  const server = new GroupTranslationServer({
    secret,
    hostLanguage: language,
    name,
    preferredPort: reuse?.port,
    hostName: myName ?? undefined,
    usedJoins: keptJoins(former ?? []),
    onParticipantCount: (participantCount) => group.show({ participantCount }),
    onMessage: (frame) => inbox.receive(frame, { run: RUN }),
  });
  const port = await server.start();
  group.onEnd(() => server.stop());
  if (!group.isOpen()) return null;

  group.onEnd(keepAwake('group-translate-host'));
  const ssid = hotspot?.ssid.trim();
  group.show({
    isActive: true,
    role: 'host',
    connectionState: 'connected',
    session: {
      hostLanguage: language,
      ...(name && { name }),
      ip,
      port,
      secret,
      ...(ssid && { ssid }),
      ...(ssid && hotspot?.password && { password: hotspot.password }),
    },
    myClientId: HOST_SENDER_ID,
    myName,
    ipUnverified: !isKnown,
  });
  followAddress(group);
  return {
    send(text, from, settled) {
      const frame = server.sendMessage(text, clock.now(), from);
      inbox.receive(frame, { run: RUN, isMine: true, settled });
      return true;
    },
    setName: (next) => server.setHostName(next ?? undefined),
    setLanguage: (next) => server.setHostLanguage(next),
  };
}
