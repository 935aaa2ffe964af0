/*
 * Keeps a traveller's phone in a group: it connects, joins, waits for the welcome, then passes
 * messages on and answers pings. Each loss, whether a closed connection, a late welcome, missed
 * beats or an overlong line, goes through reconnect, which hangs up and sets a timer for open. The
 * number of the last message outlives the connection and goes into the next join, so that only
 * what was missed has to be sent. Only stop ends this cycle, and connect starts it again.
 */
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import { sockets } from '@/platform/sockets/sockets';
import type { Connection } from '@/platform/sockets/sockets.types';

import type { GroupFrame, MessageFrame, RefusalCode, WelcomeFrame } from './frame.types';
import { frameText, parseFrame } from './frames';
import { generateSecret } from './generateSecret';
import type { JoinPayload } from './joinPayload';
import { HEARTBEAT_INTERVAL_MS, MISSED_BEATS_LIMIT } from './limits';
import { LineBuffer } from './lineBuffer';
import { decryptLine, deriveGroupKey, encryptLine } from './sealing';

/**
 * "idle", "ended" and "error" are left only by connect(). In "reconnecting" the client goes on by
 * itself.
 */
export type ConnectionState =
  'idle' | 'connecting' | 'reconnecting' | 'connected' | 'ended' | 'error';

interface GroupClientHandlers {
  onWelcome?(welcome: WelcomeFrame): void;
  onMessage?(message: MessageFrame): void;
  onParticipantCount?(count: number): void;
  /** The guide has ended the group. */
  onSessionEnded?(): void;
  onRejected?(code: RefusalCode): void;
  onStateChange?(state: ConnectionState): void;
}

const WELCOME_TIMEOUT_MS = 6000;
const RECONNECT_DELAYS_MS = [1000, 2000, 4000, 8000, 15_000];

/** A traveller's end of a group. It comes back by itself until it is told to leave. */
export class GroupTranslationClient {
  /** By which the guide's phone knows this one again. Keep it to join the same group later. */
  phone = generateSecret(16);
  private readonly key: Uint8Array;
  private readonly lines = new LineBuffer();
  private connection?: Connection;
  private state: ConnectionState = 'idle';
  private nickname?: string;
  private isStopped = false;
  private wasWelcomed = false;
  private run?: string;
  private lastSequence = 0;
  private missedBeats = 0;
  private reconnects = 0;
  private stopWaiting?: () => void;
  private stopBeat?: () => void;
  private cancelReconnect?: () => void;
  private forgetNetwork?: () => void;

  constructor(
    private payload: Pick<JoinPayload, 'ip' | 'port' | 'secret'>,
    private readonly handlers: GroupClientHandlers,
    { nickname }: { nickname?: string } = {},
  ) {
    this.key = deriveGroupKey(payload.secret);
    this.nickname = nickname;
  }

  /**
   * May be called at any time: with a connection standing it changes nothing, and during a wait it
   * calls at once instead of at the end of the delay.
   */
  connect(): void {
    this.isStopped = false;
    if (this.connection) return;
    this.setState(this.wasWelcomed ? 'reconnecting' : 'connecting');
    this.open();
    // Subscribed once and kept until disconnect. The state check keeps a returning network from
    // reviving a group that has ended or refused this phone.
    this.forgetNetwork ??= network.onChange(({ hasNetwork }) => {
      if (hasNetwork && this.state === 'reconnecting') this.open();
    });
  }

  disconnect(): void {
    this.stop('idle');
    this.forgetNetwork?.();
    this.forgetNetwork = undefined;
  }

  /** The guide's phone has another address. */
  moveTo(payload: Pick<JoinPayload, 'ip' | 'port' | 'secret'>): void {
    // The last sequence and the phone's name for itself are kept, so the join at the new address
    // asks only for what is missing.
    this.payload = payload;
    this.disconnect();
    this.connect();
  }

  getState = (): ConnectionState => this.state;
  getLastSequence = (): number => this.lastSequence;

  /** Whether it has been sent. */
  say(body: string, sourceLanguage: string): boolean {
    if (this.state !== 'connected') return false;
    this.send({ type: 'say', body, sourceLanguage });
    return true;
  }

  setName(name?: string): void {
    // A removed name isn't announced. It is merely absent from the next join.
    this.nickname = name;
    if (name && this.state === 'connected') this.send({ type: 'set_name', name });
  }

  private open(): void {
    if (this.isStopped || this.connection) return;
    this.cancelReconnect?.();
    this.cancelReconnect = undefined;
    // Half a line of the former connection would spoil the first new one, and a poisoned buffer
    // would stay so.
    this.lines.reset();
    this.connection = sockets.connect(this.payload.ip, this.payload.port, {
      opened: () => this.join(),
      received: (text) => this.receive(text),
      ended: () => this.reconnect(),
    });
    // Covers both the connecting and the wait for the welcome, and is cancelled in enter.
    this.stopWaiting = clock.after(WELCOME_TIMEOUT_MS, () => this.reconnect());
  }

  private join(): void {
    this.send({
      type: 'join',
      v: 1,
      secret: this.payload.secret,
      afterSequence: this.lastSequence,
      name: this.nickname || undefined,
      phone: this.phone,
    });
  }

  private send = (frame: GroupFrame): void =>
    this.connection?.write(`${encryptLine(frameText(frame), this.key)}\n`);

  private receive(text: string): void {
    const { connection } = this;
    const lines = this.lines.feed(text);
    if (this.lines.isPoisoned()) return this.reconnect();
    for (const line of lines) {
      // What came before may have ended the connection.
      if (this.connection !== connection) return;
      const opened = decryptLine(line, this.key);
      const frame = parseFrame(opened ?? line);
      // Only a refusal may come unsealed, since a phone with the wrong code couldn't open a sealed
      // one. Any other plain frame is dropped.
      if (frame && (opened !== null || frame.type === 'error')) this.handle(frame);
    }
  }

  private handle(frame: GroupFrame): void {
    const { onMessage, onParticipantCount, onRejected, onSessionEnded } = this.handlers;
    // Any frame is a sign of life, which is why "pong" needs no case of its own.
    this.missedBeats = 0;
    switch (frame.type) {
      case 'welcome':
        return this.enter(frame);
      case 'message':
        // What overlaps after a return is dropped here: with 3 as the last number, another 3 is
        // ignored and 4 goes through.
        if (frame.sequence <= this.lastSequence) return;
        this.lastSequence = frame.sequence;
        return onMessage?.(frame);
      case 'participant_count':
        return onParticipantCount?.(frame.count);
      case 'ping':
        return this.send({ type: 'pong' });
      case 'session_ended':
        this.stop('ended');
        return onSessionEnded?.();
      case 'error':
        if (frame.code === 'bad_request') return;
        this.stop('error');
        return onRejected?.(frame.code);
    }
  }

  private enter(welcome: WelcomeFrame): void {
    // The first welcome usually counts as another run too, but nothing was asked for then, so it
    // goes straight on. The comparison of numbers also notices a restart when the run is the same
    // or absent.
    const isOtherRun = welcome.run !== this.run || welcome.lastSequence < this.lastSequence;
    const asked = this.lastSequence;
    this.run = welcome.run;
    if (isOtherRun) this.lastSequence = 0;
    // With 3 asked for and 5 said in the new run, 1 to 3 would be missing, so it joins again from
    // 0. By then the run is stored, and the next welcome passes.
    if (isOtherRun && asked && welcome.lastSequence) {
      // The guide has started again, and left out what was said since, up to the number asked for.
      this.hangUp();
      return this.open();
    }
    this.wasWelcomed = true;
    this.reconnects = 0;
    this.stopWaiting?.();
    this.stopBeat?.();
    this.stopBeat = clock.every(HEARTBEAT_INTERVAL_MS, () => this.beat());
    // Set before onWelcome, so that a handler can already say something.
    this.setState('connected');
    this.handlers.onWelcome?.(welcome);
  }

  private beat(): void {
    // At the limit a last ping still goes out. The beat after it gives the connection up.
    if (++this.missedBeats > MISSED_BEATS_LIMIT) this.reconnect();
    else this.send({ type: 'ping' });
  }

  private hangUp(): void {
    this.stopWaiting?.();
    this.stopBeat?.();
    this.connection?.close();
    this.connection = undefined;
  }

  private reconnect(): void {
    this.hangUp();
    // The first five losses in a row wait 1, 2, 4, 8 and 15 seconds. From the sixth on the index
    // is past the end, and the last delay stays.
    const delay = RECONNECT_DELAYS_MS[this.reconnects++] ?? RECONNECT_DELAYS_MS.at(-1)!;
    this.cancelReconnect?.();
    this.cancelReconnect = clock.after(delay, () => this.open());
    this.setState('reconnecting');
  }

  private stop(state: ConnectionState): void {
    // Makes open do nothing until connect is called again.
    this.isStopped = true;
    this.hangUp();
    this.cancelReconnect?.();
    this.setState(state);
  }

  private setState(state: ConnectionState): void {
    if (state === this.state) return;
    this.state = state;
    this.handlers.onStateChange?.(state);
  }
}
