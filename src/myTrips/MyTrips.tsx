/*
 * Shows a traveller's trips as one scrolling list and connects the cards to what can be done with
 * them. useMyTrips supplies the trips and the actions; listRows turns the trips, the time, the
 * folded sections and the column count into rows of sections and cards. Cards act through one
 * `host` object, and hooks for covers, focus, sheets and cloning work on the same trips and rows.
 * Before the list is drawn, the loading, failed and empty cases are settled in that order.
 */
import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { usePageTutorial } from '@/core/tutorials/pageTutorial';
import { FLOATING_ACTION_FADE_HEIGHT } from '@/core/ui/FloatingActionBackdrop';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { pushOnce } from '@/core/ui/pushOnce';
import { Refresh } from '@/core/ui/refresh';
import { readingWidth, space } from '@/core/ui/scale';
import { useTabClearance } from '@/core/ui/useLayout';
import { useNow } from '@/core/ui/useNow';
import { clock } from '@/platform/clock/clock';
import type { TripListItem } from '@/records/trip';

import { useCloneTrip } from '@/sharing/useCloneTrip';
import { localToday } from '@/trips/facts/tripDates';
import { MyTripCard, type TripCardHost } from './card/MyTripCard';
import { AwayTrips } from './AwayTrips';
import { EmptyTrips } from './EmptyTrips';
import { ListNotices } from './ListNotices';
import { columnsOf, type ListRow, listRows } from './listRows';
import { listTexts } from './listTexts';
import { myTripsTutorial } from './tutorial/myTripsTutorial';
import { NewTripButton } from './NewTripButton';
import { PlannedTripCard } from './PlannedTripCard';
import { SectionTitle } from './SectionTitle';
import { TripListSkeleton } from './TripListSkeleton';
import { useTripSheets } from './useTripSheets';
import { useAnonymousTripAdoption } from './useAnonymousTripAdoption';
import { useCardFocus } from './useCardFocus';
import { useDeletionAsked } from './useDeletionAsked';
import { useFoldedSections } from './useFoldedSections';
import { useMyTrips } from './useMyTrips';
import { useNextUp } from './useNextUp';
import { useTripCovers } from './useTripCovers';

/**
 * Counted into the space below the last row, so that the floating button doesn't cover it. The
 * list and the button are laid out separately, so a change in the button's height has to be
 * repeated here.
 */
const BUTTON_HEIGHT = 52;
/**
 * 900,000 milliseconds. The clock is rounded down to it, so 10:07 and 10:14 both count as 10:00,
 * and `now` stands for the same moment until 10:15.
 */
const QUARTER = 15 * 60_000;

type Props = {
  userId: number;
  /** Of the list, which may be a column of the screen. */
  width: number;
  /**
   * One column, however wide the list is.
   */
  singleColumn?: boolean;
  /** Takes the place of opening the trip's screen. */
  onTripPress?: (tripId: number) => void;
  /**
   * Marks the card of the trip that is shown beside the list.
   */
  selectedTripId?: number | null;
  onTripDeleted?: (tripId: number) => void;
  justSignedIn?: boolean;
};

/** Every trip of a traveller, in sections, with all that can be done from here. */
export function MyTrips({ userId, width, singleColumn, onTripPress, ...props }: Props) {
  const { selectedTripId, onTripDeleted, justSignedIn } = props;
  const t = useTexts(listTexts);
  const { trips, away, planning, loading, failure, offline, ...my } = useMyTrips(
    userId,
    onTripDeleted,
  );
  // Gets the same `remove` as the cards and sheets, so a deletion takes one path, `onTripDeleted`
  // included.
  useDeletionAsked(trips, my.remove);
  // With each quarter of an hour a day may begin where a trip is.
  const now = new Date(useNow(() => clock.now() - (clock.now() % QUARTER)));
  const { folded, toggle } = useFoldedSections();
  const nextUp = useNextUp(trips, now);
  // With trips in the list an adoption ends in a plain `load`, with none in `retry`, which is also
  // what the error notice calls.
  const adopting = useAnonymousTripAdoption(trips.length ? my.load : my.retry);
  const clearance = useTabClearance(FLOATING_ACTION_FADE_HEIGHT + BUTTON_HEIGHT);

  const columns = singleColumn ? 1 : columnsOf(width);
  const rows = listRows(trips, now, folded, columns);
  const list = useRef<FlashListRef<ListRow>>(null);
  // Undefined while no row holds trips, and then the tutorial isn't enabled. Its card is later
  // recognised by identity, so this has to be the very object from `rows`.
  const firstCard = rows.find((row) => row.kind === 'trips')?.trips[0];
  usePageTutorial(myTripsTutorial, !!firstCard);
  const { focusedId, focus } = useCardFocus(rows, list);

  const covers = useTripCovers(trips);
  // The reload isn't awaited: focus is asked for at once, when the copy needn't be among the rows
  // yet.
  const { loading: duplicating, clone } = useCloneTrip((copy) => {
    void my.load();
    focus(copy);
  });
  const { showSheet, sheets } = useTripSheets({
    trips,
    onTripUpdate: my.update,
    host: {
      duplicating,
      // From the sheets a trip is cloned as the traveller's own, without a share token;
      // `addToMine` below handles shared ones.
      duplicate: ({ id }) => clone({ id, type: 'user_trip' }),
      remove: my.remove,
    },
  });

  // A watched trip with a token goes to the watch page even if `onTripPress` is given, so it
  // doesn't fill the column beside the list. Without a token it opens like the others. Encoding
  // keeps a character such as a slash from splitting the path.
  function open(trip: TripListItem): void {
    const { id, is_watched, watch_over_me_share_token: token } = trip;
    if (is_watched && token) pushOnce(`/watch/${encodeURIComponent(token)}`);
    else if (onTripPress) onTripPress(id);
    else pushOnce(`/user-trip/${id}`);
  }

  const host: TripCardHost = {
    open,
    pinning: my.pinning,
    duplicating,
    downloads: my.downloads,
    showSheet,
    // The card is followed only when the pin went through, since a changed pin can move it to
    // another place in the list.
    togglePin: async (trip) => {
      if (await my.pin(trip)) focus(trip.id);
    },
    // The token decides the kind: with one the trip is cloned as a public trip, without one as a
    // user trip.
    addToMine: ({ id, share_token: shareToken }) =>
      clone({ id, type: shareToken ? 'public_trip' : 'user_trip', shareToken }),
  };

  // A single column stops at the reading width, while several may use the full width. The margin
  // is taken off on both sides.
  const room = Math.min(width, columns > 1 ? Infinity : readingWidth) - 2 * space.l;
  // Rounded down so that a row never exceeds `room`. With a room of 1000, gaps of 12 and three
  // columns, (1000 - 24) / 3 gives 325, and the row takes 999.
  const cardWidth = Math.floor((room - (columns - 1) * space.m) / columns);
  const notices = (
    <ListNotices
      adopting={adopting}
      offline={offline}
      failure={failure}
      isListed={!!away.length}
      onRetry={my.retry}
    />
  );

  // Trips in planning and trips away count too: with either, the list is drawn, because its header
  // and footer show them.
  const isEmpty = !trips.length && !planning.length && !away.length;
  // A newcomer's first trip is on its way into the list.
  if ((loading || adopting) && isEmpty)
    return <TripListSkeleton width={room} justSignedIn={justSignedIn} />;
  // Has to come before the empty page, or a failed load would look like having no trips.
  if (isEmpty && failure) return <View style={[styles.rows, { width: room }]}>{notices}</View>;
  if (isEmpty) return <EmptyTrips refresh={my.load} />;
  // `key` mounts the list anew when the column count changes. `extraData` names what cards draw
  // from besides their row; without it, a change of cover or selection could leave them as they
  // were. The footer holds the trips away, except while more are loading. Only rows of trips
  // report ids to `my.see`; section titles report none.
  return (
    <View style={styles.fill}>
      <FlashList
        key={columns}
        ref={list}
        data={rows}
        keyExtractor={(row) => row.key}
        getItemType={(row) => row.kind}
        extraData={[host, covers, nextUp, focusedId, selectedTripId]}
        renderItem={({ item }) => (
          <View style={[styles.rows, { width: room }]}>
            {item.kind === 'section' ? (
              <SectionTitle section={item} onPress={() => toggle(item.key)} />
            ) : (
              <View style={styles.cards}>
                {item.trips.map((trip, i) => (
                  // By place: a card that leaves the window is drawn anew for another trip.
                  <MyTripCard
                    key={i}
                    trip={trip}
                    width={cardWidth}
                    host={host}
                    photo={covers[trip.id]}
                    nextUpLabel={trip.id === nextUp?.id ? nextUp.label : null}
                    selected={trip.id === selectedTripId || trip.id === focusedId}
                    inTutorial={trip === firstCard}
                  />
                ))}
              </View>
            )}
          </View>
        )}
        ListHeaderComponent={
          <View style={[styles.rows, styles.head, { width: room }]}>
            {notices}
            {planning.map(({ id, name }) => (
              <PlannedTripCard key={id} trip={{ tripId: id, name }} width={room} />
            ))}
          </View>
        }
        ListFooterComponent={
          my.loadingMore ? (
            <LoadingOverlay position="inline" message={t('my_trips.loading_more')} />
          ) : (
            <AwayTrips trips={away} today={localToday(now)} width={room} />
          )
        }
        contentContainerStyle={{ paddingBottom: clearance }}
        refreshControl={<Refresh run={my.load} offset={space.xl} />}
        onEndReached={my.loadMore}
        onViewableItemsChanged={({ viewableItems }) =>
          my.see(
            viewableItems.flatMap(({ item }) =>
              item.kind === 'trips' ? item.trips.map(({ id }) => id) : [],
            ),
          )
        }
        onEndReachedThreshold={0.5}
      />
      <NewTripButton />
      {sheets}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  rows: { alignSelf: 'center' },
  head: { gap: space.m },
  cards: { flexDirection: 'row', gap: space.m, marginBottom: space.l },
});
