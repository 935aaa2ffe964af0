import { useEffect, useEffectEvent, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { greetings } from '@/companion/greeting/greetings';
import { SuggestionSheet } from '@/companion/suggestions/SuggestionSheet';
import type { TripStop } from '@/records/trip';

import type { DayPage } from '../day.types';
import { greetingActions } from './greetingActions';
import { greetingTexts } from './greetingTexts';

/** Greets whoever opens a day while standing at one of its sights. */
export function Greeting({ page }: { page: DayPage }) {
  const t = useTexts(greetingTexts);
  const [stop, setStop] = useState<TripStop | null>(null);
  const [isOpen, setOpen] = useState(false);
  const look = useEffectEvent((isHere: () => boolean) =>
    greetings.find(page.day).then((found) => {
      if (!found || !isHere()) return;
      setStop(found);
      setOpen(true);
    }),
  );
  useEffect(() => whileCurrent((isHere) => void look(isHere)), []);
  if (!stop) return null;

  function close(forGood: boolean): void {
    setOpen(false);
    if (forGood) void greetings.disable();
    void greetings.markShown(stop!);
  }
  const { name } = stop;
  return (
    <SuggestionSheet
      visible={isOpen}
      onClose={close}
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
