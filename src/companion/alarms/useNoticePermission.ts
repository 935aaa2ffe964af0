import { useEffect } from 'react';

import { createStateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { appState } from '@/platform/app/appState';
import { exactAlarms } from '@/platform/notices/exactAlarms';
import { notices } from '@/platform/notices/notices';

import { dayAlarmTexts } from './dayAlarmTexts';

const permission = createStateStore<{ isAllowed: boolean | null; isExact: boolean }>({
  isAllowed: null,
  isExact: true,
});

async function look({ ask = false } = {}): Promise<boolean> {
  const isAllowed = await notices.allowed({ ask }).catch(() => false);
  permission.setState({ isAllowed, isExact: exactAlarms.allowed() });
  return isAllowed;
}

/** The traveller may change it in the phone's settings at any time. */
function watch(): () => void {
  void look();
  return appState.onChange((active) => void (active && look()));
}

/** Says what to do where the phone doesn't ask any more. */
async function ask(): Promise<void> {
  if (await look({ ask: true })) return;
  const { t } = dayAlarmTexts;
  dialog.notice(t('day_alarms.notices_refused'), t('day_alarms.notices_refused_hint'));
}

/**
 * Whether an alarm would be seen and heard, null until the phone has said so; and whether it would
 * come to the minute.
 */
export function useNoticePermission() {
  const { isAllowed, isExact } = useStore(permission);
  useEffect(watch, []);
  return { isAllowed, isExact, ask };
}
