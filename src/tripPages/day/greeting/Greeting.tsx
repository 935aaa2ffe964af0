import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { greetings } from '@/companion/greeting/greetings';
import type { TripStop } from '@/records/trip';

import type { DayPage } from '../day.types';
import { GreetingSheet } from './GreetingSheet';

/** Greets whoever opens a day while standing at one of its sights. */
export function Greeting({ page }: { page: DayPage }) {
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

  function close(): void {
    setOpen(false);
    void greetings.markShown(stop!);
  }
  return <GreetingSheet page={page} stop={stop} visible={isOpen} onClose={close} />;
}
