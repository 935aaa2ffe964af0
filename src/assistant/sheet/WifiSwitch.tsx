/*
 * Shows the setting for automatic downloads on Wi-Fi, and stores what is chosen.
 */
import { useEffect, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';

import { isWifiAutoDownloadEnabled, setWifiAutoDownloadEnabled } from '../autoDownload';
import { assistantSheetTexts } from './assistantSheetTexts';

/** Whether an assistant may come by itself before a trip begins. */
export function WifiSwitch() {
  const t = useTexts(assistantSheetTexts);
  // Off until the stored setting has been read.
  const [on, setOn] = useState(false);
  useEffect(() => void isWifiAutoDownloadEnabled().then(setOn), []);
  return (
    <Row
      icon="wifi"
      title={t('assistant.auto_wifi_label')}
      text={t('assistant.auto_wifi_sub')}
      checked={on}
      onPress={() => {
        // The switch moves at once and doesn't wait for storing. Both lines take the same `on`, so
        // they agree.
        setOn(!on);
        void setWifiAutoDownloadEnabled(!on);
      }}
    />
  );
}
