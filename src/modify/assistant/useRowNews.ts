import { useEffect, useRef, useState } from 'react';

import { announce } from '@/platform/reader/announce';

/**
 * Reads each line out when it comes. Answers whether a line has come since the card was first shown,
 * for those that come softly.
 */
export function useRowNews(lines: readonly { key: string; said: string | null }[]) {
  const [first] = useState(() => new Set(lines.map(({ key }) => key)));
  const known = useRef(new Set(first));
  useEffect(() => {
    const news = lines.filter(({ key }) => !known.current.has(key));
    news.forEach(({ key }) => known.current.add(key));
    const said = news.flatMap((line) => line.said ?? []);
    if (said.length) announce(said.join('. '));
  }, [lines]);
  return (key: string): boolean => !first.has(key);
}
