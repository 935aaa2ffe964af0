/*
 * Shows the sea side of a cruise day: a banner with the ports around it and a switch that makes it
 * a day at sea. Switching on sends an edit, after a question if stops would be lost. Switching off
 * sends none itself but opens the sheet for a new stop. In between, the switch shows what was
 * asked for until the edit ends.
 */
import { useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { dialog } from '@/core/ui/dialog';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { canBeAtSea, seaLegPorts, stopNamesForConfirm } from '@/trips/facts/daysAtSea';

import { isManualAllowed, type ShownDayProps } from './itineraryPreview.types';
import { seaDayTexts } from './seaDayTexts';

/** Between which ports the ship sails on a day without one. */
export function NoPort({ day, list }: Pick<ShownDayProps, 'day' | 'list'>) {
  const t = useTexts(seaDayTexts);
  const { from, to } = seaLegPorts(list.days, day.position, ({ stops }) => stops);
  return (
    <Banner
      icon="boat"
      text={from && to ? t('at_sea.no_port_between', { from, to }) : t('at_sea.no_port')}
      testID={`day-at-sea-no-port-${day.day}`}
    />
  );
}

/** Turns a day of a cruise into a day at sea. Back again leads over a stop: a port. */
export function SeaSwitch({ day, list, target, onAddStop }: ShownDayProps) {
  const t = useTexts(seaDayTexts, commonTexts);
  const { edits, days } = list;
  const { position, day: number, at_sea: isAtSea, stops } = day;
  const [asked, setAsked] = useState(false);
  const isEditing = !!edits?.editing;
  const [wasEditing, setWasEditing] = useState(isEditing);
  // Set while rendering, so React renders again at once and the old answer is not shown in
  // between.
  if (wasEditing !== isEditing) {
    setWasEditing(isEditing);
    // What was asked for is there by now, or was refused.
    if (!isEditing) setAsked(false);
  }
  if (!edits || !canBeAtSea(days, position)) return null;

  // Only the switch opens the sheet with a notice. A stop added with the day's own button leaves
  // the switch as it is.
  const isAdding = target?.day.position === position && !!target.notice;
  // Having asked is not enough: if no edit starts, the switch stays off.
  const isOn = !isAdding && (isAtSea || (asked && isEditing));
  const send = () => {
    setAsked(true);
    edits.setDayAtSea(day);
  };

  function askFirst(): void {
    // Of the five stops A to E, three are named and the rest become "2 more".
    const { names, more } = stopNamesForConfirm(stops);
    dialog.ask({
      title: t('at_sea.confirm_title', { number }),
      message: t('at_sea.confirm_message', {
        count: stops.length,
        names: more ? t('at_sea.names_and_more', { names, count: more }) : names,
      }),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        { text: t('at_sea.confirm_remove'), style: 'destructive', onPress: send },
      ],
    });
  }

  function change(): void {
    if (isAtSea) onAddStop({ day, notice: t('at_sea.add_stop_notice', { number }) });
    else if (stops.length) askFirst();
    else send();
  }

  return (
    <RowGroup>
      <Row
        icon="water"
        title={t('at_sea.toggle_label')}
        text={t(isOn ? 'at_sea.toggle_hint_on' : 'at_sea.toggle_hint_off')}
        checked={isOn}
        busy={asked && isEditing}
        disabled={!isManualAllowed(list)}
        onPress={change}
        testID={`day-at-sea-switch-${number}`}
      />
    </RowGroup>
  );
}
