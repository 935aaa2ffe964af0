import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { exactAlarms } from '@/platform/notices/exactAlarms';

import { dayAlarmTexts } from './dayAlarmTexts';

/** For phones on which the traveller has yet to allow that the app rings to the minute. */
export function LateAlarmsNote() {
  const t = useTexts(dayAlarmTexts);
  return (
    <Banner kind="warning" icon="clock" text={t('day_alarms.may_be_late')}>
      <Button
        small
        kind="secondary"
        title={t('day_alarms.allow_exact')}
        onPress={exactAlarms.openSettings}
      />
    </Banner>
  );
}
