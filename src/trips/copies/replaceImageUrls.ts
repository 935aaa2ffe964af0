import { imageCache } from './imageCache';

/** Not every picture's address says that it is one. */
const isAddress = (text: string) => /^https?:/.test(text);

function collect(value: unknown, into: Set<string>): void {
  if (typeof value === 'string') {
    if (isAddress(value)) into.add(value);
  } else if (value && typeof value === 'object') {
    for (const part of Object.values(value)) collect(part, into);
  }
}

function put(value: unknown, files: Map<string, string>): unknown {
  if (typeof value === 'string') return files.get(value) ?? value;
  if (Array.isArray(value)) return value.map((part) => put(part, files));
  if (!value || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, put(part, files)]));
}

/** A copy of any record in which the pictures that are on the phone are read from there. */
export async function replaceImageUrls<T>(value: T): Promise<T> {
  const addresses = new Set<string>();
  collect(value, addresses);
  return put(value, await imageCache.getCachedPaths([...addresses])) as T;
}
