import { apiFetchJSON } from '@/core/client/apiFetch';

export const send = <T = unknown>(
  method: 'POST' | 'PATCH',
  path: string,
  body?: object,
): Promise<T> => apiFetchJSON<T>(path, { method, ...(body && { body: JSON.stringify(body) }) });
