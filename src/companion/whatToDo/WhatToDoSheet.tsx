/*
 * Fills the suggestion sheet from the state of the traveller's trips. actionsFor keeps what can be
 * done now, chooseActions picks from that by the local date, and the id of each action leads to
 * its title, description and button text. Closing reports to whatToDoClock, which decides when the
 * sheet is due again.
 */
import { ENV } from '@/core/client/env';
import { useTexts } from '@/core/texts/useTexts';
import { localToday } from '@/trips/facts/tripDates';

import { SuggestionSheet } from '../suggestions/SuggestionSheet';
import { chooseActions } from './chooseActions';
import type { TripsNow } from './tripsNow';
import { actionsFor } from './whatToDoActions';
import { whatToDoClock } from './whatToDoClock';
import { whatToDoTexts } from './whatToDoTexts';

interface Props {
  visible: boolean;
  onClose: () => void;
  now: TripsNow;
  /** Whoever tries it out is still asked in time. */
  isTrial?: boolean;
}

/** A few next steps, on the way or before a trip. */
export function WhatToDoSheet({ visible, onClose, now, isTrial = false }: Props) {
  const t = useTexts(whatToDoTexts);
  // Missing without a trip today; an unnamed trip likewise gets the plain title.
  const name = now.today?.name;
  return (
    <SuggestionSheet
      visible={visible}
      onClose={(forGood) => {
        // Neither write is awaited, so storage can't delay the closing. Switching off counts in a
        // trial too; only the date of showing is left out.
        if (forGood) void whatToDoClock.disable();
        if (!isTrial) void whatToDoClock.markShown();
        onClose();
      }}
      title={t('whatToDo.title')}
      text={t('whatToDo.subtitle')}
      endText={t('whatToDo.dontShowAgain')}
      suggestions={chooseActions(actionsFor(now), localToday()).map(({ id, icon, run }) => ({
        id,
        icon,
        title:
          id === 'todayTrip' && name
            ? t('whatToDo.todayTrip.titleWithName', { name })
            : t(`whatToDo.${id}.title`),
        text: t(`whatToDo.${id}.description`, { address: ENV.BOOKING_EMAIL }),
        button: t(`whatToDo.${id}.button`),
        // Gets the same state by which the actions were filtered, so what their conditions found
        // is still there.
        onPress: () => run(now),
      }))}
    />
  );
}
