import type { User } from '@/records/user';

/** Whether there is a photo of the traveller from which portraits can be painted. */
export const hasUploadedAvatar = (user: User | null): boolean =>
  !!user &&
  (['uploaded', 'styled'].includes(user.avatar_source ?? '') || !!user.original_avatar_url);

/** The photo itself, also while a painting stands for it. */
export const photoOf = (user: User | null): string | null =>
  user?.original_avatar_url || user?.avatar_url || null;
