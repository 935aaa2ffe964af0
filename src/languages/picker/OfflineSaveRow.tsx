import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Text } from '@/core/ui/Text';

import type { OfflineSave } from './useLanguageOfflineSupport';

/** Offers the download with which the chosen language works without a network. */
export const OfflineSaveRow = ({ text, action, progress, error, onSave }: OfflineSave) => (
  <Banner icon="mic" text={text}>
    {!!error && (
      <Text role="alert" size="small" color="errorText">
        {error}
      </Text>
    )}
    {progress ? (
      <Text tinted size="small" weight="medium" color="primary" aria-live="polite">
        {progress}
      </Text>
    ) : (
      <Button small icon="download" title={action} onPress={onSave} />
    )}
  </Banner>
);
