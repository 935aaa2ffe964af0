import { useTexts } from '@/core/texts/useTexts';
import { greetings } from '@/companion/greeting/greetings';
import { SuggestionSheet } from '@/companion/suggestions/SuggestionSheet';
import type { TripStop } from '@/records/trip';

import type { DayPage } from '../day.types';
import { greetingActions } from './greetingActions';
import { greetingTexts } from './greetingTexts';

type Props = { page: DayPage; stop: TripStop; visible: boolean; onClose: () => void };

/** What can be done at a sight. */
export function GreetingSheet({ page, stop, visible, onClose }: Props) {
  const t = useTexts(greetingTexts);
  const { name } = stop;
  return (
    <SuggestionSheet
      visible={visible}
      onClose={(forGood) => {
        if (forGood) void greetings.disable();
        onClose();
      }}
      title={name ? t('atAttraction.title', { name }) : t('atAttraction.title_unnamed')}
      text={t('atAttraction.subtitle')}
      endText={t('atAttraction.dontShowAgain')}
      suggestions={greetingActions
        .filter(({ when }) => when({ page, stop }))
        .map(({ id, icon, run }) => ({
          id,
          icon,
          title: t(`atAttraction.${id}.title`),
          text: t(`atAttraction.${id}.description`),
          button: t(`atAttraction.${id}.button`),
          onPress: () => run({ page, stop }),
        }))}
    />
  );
}
