import { session } from '@/core/session/session';

/** The codes of groups and the password of the hotspot go with whoever has typed them. */
export const startTranslate = (): void =>
  void session.onLeaving('account', {
    clear: async () => (await import('./group/service/groupRecords')).forgetGroups(),
  });
