/*
 * Puts the signs of a watched traveller on the map: a trail through the stops, a marker for each
 * place, and at the foot the words for the chosen one. The map hands over stops already grouped by
 * place, and each group is matched to its days and reduced to one sign. Groups and signs share
 * their index, by which the selection finds its sign. A press on a marker goes to onSelect, and
 * the choice comes back through selected.
 */
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { AtFoot, OnGround } from '@/maps/view/layerParts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { lineAlong } from '@/maps/view/mapPoints';
import { indexOfSelected } from '@/maps/view/markerLabel';
import { MarkerButton } from '@/maps/view/markers/MarkerButton';
import { SelectedName } from '@/maps/view/SelectedName';
import { Line, Marker } from '@/maps/view/surface';
import { newestSign, type Sign } from '@/safety/watch/newestSign';
import { stopNear } from '@/safety/watch/stopNear';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';
import { dayAndTime } from '@/trips/words/timeOfDay';

import type { Overview } from '../overview/overview.types';
import { signColor, SignMarker } from './SignMarker';
import { signWords } from './signWords';
import { watchedTexts } from './watchedTexts';

/**
 * The trail is drawn from two stops on, as one point makes no line.
 */
const TRAIL = '#22c55e';
/**
 * Where markers overlap, the newest lies on top, then calls for help, then the others. A call for
 * help that is also the newest takes the highest level.
 */
const LEVEL = { earlier: 0, sos: 1, newest: 2 };

/** Where a watched traveller was heard of, day after day. Signs from one place share a marker. */
export function SignsOnMap({ map }: { map: ShownMap<Overview> }) {
  const { groups, stops, toPoint, selected, onSelect, page } = map;
  const t = useTexts(watchedTexts);
  const locale = useLocale();
  const days = allDaysOf(page.trip);
  // Kept as the day object itself and compared by identity below, so the signs of the groups must
  // come from this same list of days.
  const newest = newestSign(days)?.day;
  // If days 2 and 5 were spent at one place, their points are in one group, and newestSign picks
  // which of the two the marker speaks for. A group whose days have no sign yields an empty entry,
  // which must stay in the list to keep the indexes in step with groups.
  const signs = groups.map(({ points }) =>
    newestSign(days.filter(({ id }) => points.some((point) => point.day_itinerary_id === id))),
  );
  // Nothing selected, or a group without a sign, leaves this empty and the foot of the map free.
  const chosen = signs[indexOfSelected(groups, selected)];

  // The same words serve as the marker's accessibility label and as the text at the foot, so a
  // screen reader tells what the eye can read there.
  function told(sign: Sign): string {
    const near = stopNear(sign.place, page.trip);
    return [
      t(signWords(sign)),
      !!sign.at && dayAndTime(locale, sign.at, { weekday: 'short' }),
      near && t('watch.near', { place: near }),
    ]
      .filter(Boolean)
      .join(' · ');
  }

  return (
    <>
      <OnGround>
        {stops.length > 1 && (
          <Line id="trail" lines={[lineAlong(stops, toPoint)]} color={TRAIL} width={3} />
        )}
        {signs.map((sign, i) => {
          // Skipped while drawing rather than filtered out before, since i still has to point at
          // the right group.
          if (!sign) return null;
          const { coordinate, routeIndices, points } = groups[i];
          const { isSos, isFine } = sign;
          const isNewest = sign.day === newest;
          // The number of the day in the trip; the position of the group, counted from one, stands
          // in when the day has none.
          const number = dayNumberOf(sign.day, days) ?? i + 1;
          // When a newer sign comes in, a key such as "3,false,true,true" becomes
          // "3,false,true,false". The old marker is then replaced by a new one instead of keeping
          // its halo.
          return (
            <Marker
              // Google's map keeps the first picture of a marker.
              key={[number, isSos, isFine, isNewest].join()}
              at={toPoint(coordinate)}
              level={isNewest ? LEVEL.newest : isSos ? LEVEL.sos : LEVEL.earlier}
            >
              <MarkerButton
                accessibilityLabel={told(sign)}
                {...chosenState(sign === chosen)}
                onPress={() => onSelect({ indices: routeIndices, stops: points })}
              >
                <SignMarker number={number} isSos={isSos} isFine={isFine} isNewest={isNewest} />
              </MarkerButton>
            </Marker>
          );
        })}
      </OnGround>
      {chosen && (
        <AtFoot>
          <SelectedName
            lines={2}
            label={told(chosen)}
            color={signColor({ ...chosen, isNewest: chosen.day === newest })}
          />
        </AtFoot>
      )}
    </>
  );
}
