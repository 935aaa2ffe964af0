/*
 * Draws the given entries as rows and reports the whole entry when one is pressed, so the empty
 * page and the button's sheet can share it and decide themselves what follows.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { listTexts } from './listTexts';
import type { NewTripEntry } from './newTripEntries';

type Props = { entries: readonly NewTripEntry[]; onChoose: (entry: NewTripEntry) => void };

export function NewTripRows({ entries, onChoose }: Props) {
  const t = useTexts(listTexts);
  return (
    <RowGroup>
      {entries.map((entry) => (
        <Row
          key={entry.key}
          icon={entry.icon}
          title={t(entry.title)}
          text={t(entry.subtitle)}
          opens
          onPress={() => onChoose(entry)}
        />
      ))}
    </RowGroup>
  );
}
