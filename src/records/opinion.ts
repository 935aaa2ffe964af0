import type { TimeText } from './trip';

/** What a traveller says of a place, with the answers to it. */
export interface DestinationComment {
  id: number;
  body: string;
  user_id: number;
  user_name: string;
  user_avatar_url?: string | null;
  created_at: TimeText;
  /** It is gone, but others have answered it. */
  deleted?: boolean;
  replies?: DestinationComment[] | null;
  /** Of the press that made it. */
  client_key?: string | null;
}

export const LONGEST_OPINION = 500;
