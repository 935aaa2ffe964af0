/** A call that was refused for who asked. */
export interface AuthErrorReport {
  status: number;
  message: string;
  data: unknown;
  /** The token that the call was sent with. */
  token: string | null;
  /** When the press was of which the call came. A screen asks by itself: -Infinity. */
  pressedAt: number;
}

type Handler = (report: AuthErrorReport) => unknown;
let handler: Handler | null = null;

/** The session listens here; there is one listener at most. */
export const setAuthErrorHandler = (next: Handler | null): void => void (handler = next);

export function reportAuthError(report: AuthErrorReport): void {
  console.warn(`[API] Auth error (${report.status}):`, report.message);
  void handler?.(report);
}

let doubtHandler: ((token: string) => unknown) | null = null;

export const setTokenDoubtHandler = (next: typeof doubtHandler): void => void (doubtHandler = next);

/** For a 401 that doesn't say whether it is about the token. The session finds out. */
export const doubtToken = (token: string): void => void doubtHandler?.(token);
