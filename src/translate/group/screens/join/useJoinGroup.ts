import { useRef } from 'react';

import { router } from '@/core/ui/router';

import { type JoinPayload, parseJoinPayload } from '../../protocol/joinPayload';
import { saveNickname } from '../../service/groupRecords';
import { endGroupFirst } from '../shared/endGroupFirst';
import { enterGroup } from './enterGroup';

/**
 * Joins a group, once for each opening of the screen, and leads to it. Answers false when the code is
 * none. The name is undefined as long as the stored one isn't known: then that counts.
 */
export function useJoinGroup(name: string | undefined): (code: string | JoinPayload) => boolean {
  const hasStarted = useRef(false);

  function join(payload: JoinPayload): void {
    const nickname = name === undefined ? name : name.trim() || null;
    if (nickname !== undefined) void saveNickname(nickname);
    enterGroup(payload, nickname);
    router.dismissTo('/group-translate/session');
  }

  return (code) => {
    if (hasStarted.current) return true;
    const payload = typeof code === 'string' ? parseJoinPayload(code) : code;
    if (!payload) return false;
    hasStarted.current = true;
    endGroupFirst(
      () => join(payload),
      () => router.dismissTo('/group-translate/host'),
    );
    return true;
  };
}
