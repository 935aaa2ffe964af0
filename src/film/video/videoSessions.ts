import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { series } from '@/core/tools/series';
import { storedSecret } from '@/core/tools/storedSecret';

/** What the backend has opened for one recording. */
export interface VideoSession {
  session_id: number | string;
  session_token: string;
  upload_url: string;
  s3_key: string;
  /** Seconds. */
  max_duration?: number | null;
}

type Sessions = Record<string, VideoSession>;

const stored = storedSecret('trip_video_sessions');
const inTurn = series();
const opening = series();

async function read(): Promise<Sessions> {
  const text = await stored.get();
  try {
    return (JSON.parse(text ?? '{}') as Sessions | null) ?? {};
  } catch {
    return {};
  }
}

const change = (rule: (sessions: Sessions) => Sessions): Promise<void> =>
  inTurn(async () => stored.set(JSON.stringify(rule(await read()))));

/** The sessions of recordings that aren't handed over yet, by the keys of these. */
export const videoSessions = {
  /** Opens one unless there is one. The key lets the backend know a recording that asks again. */
  of: (key: string, tripId: number): Promise<VideoSession> =>
    opening(async () => {
      const known = (await inTurn(read))[key];
      if (known) return known;
      const session = await apiFetchJSON<VideoSession>(
        '/trip_videos/start_session',
        repeatable('POST', { user_trip_preference_id: tripId, client_key: key }),
      );
      await change((sessions) => ({ ...sessions, [key]: session }));
      return session;
    }),

  forget: (key: string): Promise<void> => change(({ [key]: _gone, ...others }) => others),

  async keepOnly(keys: string[]): Promise<void> {
    const isOver = (key: string) => !keys.includes(key);
    if (!Object.keys(await inTurn(read)).some(isOver)) return;
    await change((sessions) =>
      Object.fromEntries(Object.entries(sessions).filter(([key]) => !isOver(key))),
    );
  },
};

export interface FinishedVideo {
  s3_url?: string | null;
  video_url?: string | null;
  thumbnail_url?: string | null;
  social_share_url?: string | null;
}

export const askForPicture = ({ session_id, session_token }: VideoSession) =>
  apiFetchJSON<{ upload_url: string; s3_key: string }>(
    apiPath`/trip_videos/${session_id}/thumbnail_upload_url`,
    repeatable('POST', { session_token }),
  );

export const completeVideo = (
  { session_id, session_token, s3_key }: VideoSession,
  duration_seconds: number,
  thumbnail_key?: string,
) =>
  apiFetchJSON<FinishedVideo>(
    apiPath`/trip_videos/${session_id}/complete`,
    repeatable('PATCH', { session_token, s3_key, duration_seconds, thumbnail_key }),
  );
