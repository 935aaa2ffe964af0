import { clipboard } from '@/platform/sharing/clipboard';

import { dialog } from './dialog';

/** For names that lead somewhere only in another app. What `told` says is said once it is copied. */
export async function copyName(name: string, ...told: Parameters<typeof dialog.notice>) {
  if (await clipboard.write(name).catch(() => false)) dialog.notice(...told);
}
