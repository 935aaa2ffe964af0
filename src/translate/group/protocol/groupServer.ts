import { clock } from '@/platform/clock/clock';
import { sockets } from '@/platform/sockets/sockets';
import type { Connection, ConnectionEvents, Listener } from '@/platform/sockets/sockets.types';

import { cutText } from './cutText';
import type { GroupFrame, JoinFrame, MessageFrame, RefusalCode } from './frame.types';
import { encodeFrame, frameText, parseFrame } from './frames';
import { generateSecret } from './generateSecret';
import {
  AUTH_TIMEOUT_MS,
  DEFAULT_PORT,
  HEARTBEAT_INTERVAL_MS,
  HOST_SENDER_ID,
  MESSAGE_LOG_LIMIT,
  MESSAGE_MAX_LENGTH,
  MISSED_BEATS_LIMIT,
  PARTICIPANT_LIMIT,
  PORT_ATTEMPTS,
} from './limits';
import { LineBuffer } from './lineBuffer';
import { sayFilter } from './sayFilter';
import { decryptLine, deriveGroupKey, encryptLine, sealOf } from './sealing';

export interface GroupServerOptions {
  secret: string;
  hostLanguage: string;
  /** The group's. */
  name?: string;
  preferredPort?: number;
  /** The guide's. */
  hostName?: string;
  /** What a traveller says. */
  onMessage?(message: MessageFrame): void;
  onParticipantCount?(count: number): void;
  /** The seals of all joins with this code, also of those before this start. */
  usedJoins?: Pick<Set<string>, 'has' | 'add'>;
}

interface ConnectedClient {
  connection: Connection;
  lines: LineBuffer;
  /** 0 until it is let in. */
  id: number;
  name?: string;
  missedBeats: number;
  stopWaiting(): void;
  maySay: ReturnType<typeof sayFilter>;
}

/** The guide's end of a group: lets travellers in, and brings what anybody says to all of them. */
export class GroupTranslationServer {
  /** Messages are numbered anew with each start, so only both together name one. */
  readonly run = generateSecret();
  private readonly options: GroupServerOptions;
  private readonly key: Uint8Array;
  private listener?: Listener;
  private stopBeat?: () => void;
  private lastSequence = 0;
  private lastClientId = 0;
  private readonly ids = new Map<string, number>();
  private readonly clients = new Set<ConnectedClient>();
  /** With the lines in which they were sent, since those who join later get the same. */
  private log: { sequence: number; line: string }[] = [];
  private readonly usedJoins: Pick<Set<string>, 'has' | 'add'>;

  constructor(options: GroupServerOptions) {
    this.options = { ...options };
    this.usedJoins = options.usedJoins ?? new Set();
    this.key = deriveGroupKey(options.secret);
  }

  /** Answers the port. */
  async start(): Promise<number> {
    this.listener = await this.listen(this.options.preferredPort ?? DEFAULT_PORT);
    this.stopBeat = clock.every(HEARTBEAT_INTERVAL_MS, () => this.beat());
    return this.listener.port;
  }

  isRunning = (): boolean => !!this.listener;
  getLastSequence = (): number => this.lastSequence;
  participantCount = (): number => this.travellers().length;

  setHostLanguage(language: string): void {
    this.options.hostLanguage = language;
  }

  setHostName(name?: string): void {
    this.options.hostName = name;
  }

  /** What the guide says. */
  sendMessage(
    text: string,
    sentAt: number,
    sourceLanguage = this.options.hostLanguage,
  ): MessageFrame {
    const { hostName } = this.options;
    return this.append(text, sourceLanguage, HOST_SENDER_ID, sentAt, hostName);
  }

  /** Ends the group for everybody. */
  stop(): void {
    if (!this.listener) return;
    this.broadcast({ type: 'session_ended' });
    this.stopBeat?.();
    for (const client of this.clients) {
      client.stopWaiting();
      client.connection.close();
    }
    this.clients.clear();
    this.listener.close();
    this.listener = undefined;
  }

  private async listen(port: number, attempt = 1): Promise<Listener> {
    const warn = (error: Error) => console.warn('[GroupServer] server error:', error.message);
    try {
      return await sockets.listen(port, (connection) => this.accept(connection), warn);
    } catch (error) {
      if (attempt === PORT_ATTEMPTS) throw error;
      return this.listen(port + 1, attempt + 1);
    }
  }

  private accept(connection: Connection): ConnectionEvents {
    const client: ConnectedClient = {
      connection,
      lines: new LineBuffer(),
      id: 0,
      missedBeats: 0,
      stopWaiting: clock.after(AUTH_TIMEOUT_MS, () => this.drop(client)),
      maySay: sayFilter(),
    };
    this.clients.add(client);
    return {
      received: (text) => this.receive(client, text),
      ended: () => this.drop(client),
    };
  }

  private receive(client: ConnectedClient, text: string): void {
    const lines = client.lines.feed(text);
    if (client.lines.isPoisoned()) return this.drop(client);
    for (const line of lines) {
      if (!this.clients.has(client)) return;
      const opened = decryptLine(line, this.key);
      const frame = opened === null ? null : parseFrame(opened);
      if (client.id) this.hear(client, frame);
      else if (opened === null) this.refuse(client, 'unauthorized');
      // Somebody without the code can still send again what he has heard on the Wi-Fi.
      else if (frame?.type !== 'join' || this.usedJoins.has(sealOf(line))) this.drop(client);
      else {
        this.usedJoins.add(sealOf(line));
        this.admit(client, frame);
      }
    }
  }

  private admit(
    client: ConnectedClient,
    { secret, name, afterSequence, phone = '' }: JoinFrame,
  ): void {
    const { hostLanguage, name: groupName, secret: ownSecret } = this.options;
    if (secret.toUpperCase() !== ownSecret.toUpperCase()) {
      return this.refuse(client, 'unauthorized');
    }
    const knownId = this.ids.get(phone);
    // What still arrives on its former connection would be said twice.
    const former = this.travellers().find(({ id }) => id === knownId);
    if (former) this.hangUp(former);
    if (this.participantCount() >= PARTICIPANT_LIMIT) return this.refuse(client, 'group_full');
    client.stopWaiting();
    client.id = knownId ?? ++this.lastClientId;
    if (phone) this.ids.set(phone, client.id);
    client.name = name;
    const welcome = this.seal({
      type: 'welcome',
      hostLanguage,
      name: groupName || undefined,
      lastSequence: this.lastSequence,
      participantCount: this.participantCount(),
      clientId: client.id,
      run: this.run,
    });
    const missed = this.log.filter(({ sequence }) => sequence > afterSequence);
    client.connection.write(welcome + missed.map(({ line }) => line).join(''));
    this.tellCount();
  }

  private hear(client: ConnectedClient, frame: GroupFrame | null): void {
    if (!frame) return;
    client.missedBeats = 0;
    if (frame.type === 'ping') client.connection.write(this.seal({ type: 'pong' }));
    if (frame.type === 'set_name') client.name = frame.name;
    if (frame.type !== 'say' || !frame.body.trim()) return;
    const { body, sourceLanguage } = frame;
    if (!client.maySay(body, sourceLanguage, clock.running())) return;
    this.options.onMessage?.(
      this.append(body, sourceLanguage, client.id, clock.now(), client.name),
    );
  }

  private append(
    text: string,
    sourceLanguage: string,
    senderId: number,
    sentAt: number,
    senderName?: string,
  ): MessageFrame {
    const message: MessageFrame = {
      type: 'message',
      sequence: ++this.lastSequence,
      body: cutText(text.trim(), MESSAGE_MAX_LENGTH),
      sourceLanguage,
      sentAt,
      senderId,
      ...(senderName && { senderName }),
    };
    const line = this.broadcast(message);
    this.log = [...this.log, { sequence: message.sequence, line }].slice(-MESSAGE_LOG_LIMIT);
    return message;
  }

  private beat(): void {
    for (const client of this.travellers()) {
      if (++client.missedBeats > MISSED_BEATS_LIMIT) this.drop(client);
    }
    this.broadcast({ type: 'ping' });
  }

  private travellers = (): ConnectedClient[] => [...this.clients].filter(({ id }) => id);

  private seal = (frame: GroupFrame): string => `${encryptLine(frameText(frame), this.key)}\n`;

  /** Sealed once for all. */
  private broadcast(frame: GroupFrame): string {
    const line = this.seal(frame);
    this.travellers().forEach(({ connection }) => connection.write(line));
    return line;
  }

  /** Unsealed, since this may be somebody with another code. */
  private refuse(client: ConnectedClient, code: RefusalCode): void {
    client.connection.write(encodeFrame({ type: 'error', code }));
    this.drop(client);
  }

  private drop(client: ConnectedClient): void {
    if (this.hangUp(client) && client.id) this.tellCount();
  }

  /** Whether it was still there. */
  private hangUp(client: ConnectedClient): boolean {
    if (!this.clients.delete(client)) return false;
    client.stopWaiting();
    client.connection.close();
    return true;
  }

  private tellCount(): void {
    const count = this.participantCount();
    this.options.onParticipantCount?.(count);
    this.broadcast({ type: 'participant_count', count });
  }
}
