import { asRecord, refusal } from '@/core/client/apiError';
import { apiFetch, apiFetchJSON } from '@/core/client/apiFetch';
import { readJSON } from '@/core/client/networkErrors';
import { repeatable } from '@/core/client/repeatable';
import { appendFileToFormData } from '@/platform/files/formFile';
import type { User } from '@/records/user';

import { avatarTexts } from './avatarTexts';

const PATH = '/api/mobile/auth/avatar';
const LIMITS = {
  hourly: 'avatar.rate_limit_hourly',
  daily: 'avatar.rate_limit_daily',
  monthly: 'avatar.rate_limit_monthly',
} as const;

/** The backend's reasons, in its own words or in ours. */
export class AvatarRefusal extends Error {}

interface AvatarAnswer {
  success?: boolean;
  user?: User;
  rate_limited?: boolean;
  rate_limit_type?: string;
  rate_limit_value?: number;
  errors?: string[];
  error?: string;
}

export function refusalText(answer: AvatarAnswer): string {
  const { rate_limited, rate_limit_type = '', rate_limit_value: limit, errors, error } = answer;
  const key = rate_limited && LIMITS[rate_limit_type as keyof typeof LIMITS];
  if (key && limit !== undefined) return avatarTexts.t(key, { limit });
  return errors?.join(', ') || error || avatarTexts.t('avatar.upload_failed');
}

/** Both answer the account as it is now, where the backend says so. */
export const avatarApi = {
  async upload(uri: string): Promise<User | null> {
    const body = new FormData();
    await appendFileToFormData(body, 'avatar', { uri, type: 'image/jpeg', name: 'avatar.jpeg' });
    const response = await apiFetch(PATH, repeatable('POST', body));
    const answer = asRecord(await readJSON(response)) as AvatarAnswer;
    if (response.status >= 500) throw refusal(response, answer);
    if (!response.ok || !answer.success) throw new AvatarRefusal(refusalText(answer));
    return answer.user ?? null;
  },
  async remove(): Promise<User | null> {
    const answer = await apiFetchJSON<AvatarAnswer | null>(PATH, { method: 'DELETE' });
    if (answer && !answer.success) throw new AvatarRefusal(refusalText(answer));
    return answer?.user ?? null;
  },
};
