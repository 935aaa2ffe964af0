import { notices } from '@/platform/notices/notices';

import { dayAlarmTexts } from './dayAlarmTexts';

/** For every notice that has to be noticed on the way. */
export const ALARM_CHANNEL = 'trip-alarms';

export const prepareAlarmChannel = (): Promise<void> =>
  notices.channel(ALARM_CHANNEL, {
    name: dayAlarmTexts.t('day_alarms.channel'),
    vibration: [0, 250, 250, 250],
  });
