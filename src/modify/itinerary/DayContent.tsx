/*
 * Lays out an open day from top to bottom: what was removed, the text or a sign that it is being
 * written, the map, the stops, and the sea switch. A day at sea has a notice about the port in
 * place of its stops. The lines about changes and the button that closes the day appear only when
 * a change summary is passed in.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { RichText } from '@/core/ui/RichText';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { stripDayTitle, stripRegionContext } from '../draft/draftDays';
import { type DayChangeSummary, goneForGood, shownName } from '../draft/finishing';
import { GroupedMap } from '../map/GroupedMap';
import { ToggleButton, WritingLine } from './ChangeSummary';
import { DayStops } from './DayStops';
import type { ShownDayProps } from './itineraryPreview.types';
import { itineraryTexts } from './itineraryTexts';
import { NoPort, SeaSwitch } from './SeaDay';

const MAP_HEIGHT = 200;

/** All that an open day shows. */
export function DayContent(props: ShownDayProps & { change?: DayChangeSummary }) {
  const { day, list, change } = props;
  // Hides the old text while a new one is on its way. Without a change summary the mark is ignored
  // and the text stays.
  const isWriting = !!change && list.marks?.finishing.get(day.day) === 'writing';
  // The header names the day already, so the title is cut. Trimming keeps text of mere spaces from
  // leaving an empty block.
  const details = stripDayTitle(day.details, day.name).trim();
  return (
    <View style={styles.content}>
      <View style={styles.words}>
        {!!change?.removed.length && <RemovedLine day={day.day} change={change} />}
        {isWriting && <WritingLine day={day} />}
        {!!details && !isWriting && (
          <View testID={`day-details-${day.day}`}>
            <RichText markdown={details} />
          </View>
        )}
        {!list.hideDayMaps && day.stops.length > 0 && (
          <View style={styles.map} testID={`day-map-${day.day}`}>
            <GroupedMap
              height={MAP_HEIGHT}
              route={stripRegionContext(day.stops)}
              updatedAt={list.updatedAt}
            />
          </View>
        )}
        {day.at_sea && <NoPort day={day} list={list} />}
      </View>
      {!day.at_sea && <DayStops {...props} />}
      <View style={styles.words}>
        <SeaSwitch {...props} />
        {change && <ToggleButton day={day} list={list} isOpen />}
      </View>
    </View>
  );
}

/** What has left the day: for good, struck out, and then for another day. */
function RemovedLine({ day, change }: { day: number; change: DayChangeSummary }) {
  const t = useTexts(itineraryTexts);
  const gone = goneForGood(change);
  // Splits the keys in two: of A, B and C with only B gone for good, B comes first and struck out,
  // then A and C with their new days.
  const moved = change.removed.filter((key) => !gone.includes(key));
  // One outer text lets everything wrap as a single paragraph. The separators sit outside the
  // struck part, so only names are crossed out.
  return (
    <Text size="small" color="textSecondary" testID={`day-removed-${day}`}>
      {gone.length > 0 && `${t('modify.change_removed_label')} `}
      {gone.map((key, i) => (
        <Text key={key} size="small" color="textSecondary">
          {i > 0 && ' · '}
          <Text size="small" color="errorText" style={styles.struck}>
            {shownName(change, key)}
          </Text>
        </Text>
      ))}
      {gone.length > 0 && moved.length > 0 && ' · '}
      {moved
        .map((key) => {
          // Needs an entry in movedTo for each removed key that goneForGood leaves out.
          const to = t('modify.change_to_day', { day: change.movedTo[key] });
          return `${shownName(change, key)} ${to}`;
        })
        .join(' · ')}
    </Text>
  );
}

/**
 * The map needs overflow hidden for its corners to follow the radius.
 */
const styles = StyleSheet.create({
  content: { gap: space.m, paddingBottom: space.l },
  words: { gap: space.m, paddingHorizontal: space.l },
  map: { borderRadius: radius.m, overflow: 'hidden' },
  struck: { textDecorationLine: 'line-through' },
});
