import { apiFetchJSON } from '@/core/client/apiFetch';
import { repeatable } from '@/core/client/repeatable';

const TIMEOUT_MS = 10_000;
const WEB = /^https?:\/\//i;

/** Where a short map link leads, or null. The backend looks: the phone opens nothing that was pasted. */
export async function resolveMapLink(link: string): Promise<string | null> {
  try {
    const options = { ...repeatable('POST', { url: link }), timeoutMs: TIMEOUT_MS };
    const answer = await apiFetchJSON<{ url?: unknown }>('/custom_places/resolve_link', options);
    const address = typeof answer?.url === 'string' ? answer.url.trim() : '';
    return WEB.test(address) ? address : null;
  } catch {
    return null;
  }
}
