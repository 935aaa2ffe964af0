/** What a phone is told of one connection. After its end nothing more is told of it. */
export interface ConnectionEvents {
  /** Only for who has called. */
  opened?(): void;
  received(text: string): void;
  /** The other side has closed it, or it has failed. Not told to the side that closes it. */
  ended(): void;
}

export interface Connection {
  /** A connection that can't take it ends. */
  write(text: string): void;
  /** What was written before still leaves. */
  close(): void;
}

export interface Listener {
  port: number;
  close(): void;
}

/** Connections between phones on one local network, also without the internet. */
export interface Sockets {
  connect(address: string, port: number, events: ConnectionEvents): Connection;
  /**
   * Takes calls to this port, or fails when it is taken; 0 is any free one. `accept` answers what is
   * to be told of the new connection.
   */
  listen(
    port: number,
    accept: (connection: Connection) => ConnectionEvents,
    failed: (error: Error) => void,
  ): Promise<Listener>;
  /** Where others on the network reach this phone, also on its own hotspot. Null when unknown. */
  ownAddress(): Promise<string | null>;
}
