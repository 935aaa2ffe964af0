import { useEffect, useState } from 'react';

import { dialog } from '@/core/ui/dialog';
import { appState } from '@/platform/appState';
import { notices } from '@/platform/notices';

import { dayAlarmTexts } from './dayAlarmTexts';

/** Whether an alarm would be seen and heard; null until the phone has said so. */
export function useNoticePermission() {
  const [isAllowed, setAllowed] = useState<boolean | null>(null);
  const look = async (ask: boolean): Promise<boolean> => {
    const answer = await notices.allowed({ ask }).catch(() => false);
    setAllowed(answer);
    return answer;
  };
  useEffect(() => {
    void look(false);
    return appState.onChange((active) => void (active && look(false)));
  }, []);
  return {
    isAllowed,
    /** Says what to do where the phone doesn't ask any more. */
    async ask(): Promise<void> {
      const { t } = dayAlarmTexts;
      if (!(await look(true)))
        dialog.notice(t('day_alarms.notices_refused'), t('day_alarms.notices_refused_hint'));
    },
  };
}
