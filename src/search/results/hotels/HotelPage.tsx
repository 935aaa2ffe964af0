/*
 * Draws the page of one hotel from what its opener handed over and what the backend then answers.
 * readHotelPage turns the address into a search, an offer and perhaps a tracked room; useHotelPage
 * loads the hotel with these and works out the chosen room and what can be booked. Until the
 * answer comes, the opener's name fills the headings above a skeleton. Pressing a room card passes
 * that room to choose, and the offer that follows from it reaches HotelBookBar in the footer. Two
 * refs let a page opened for a tracked room scroll to it once the hotel is there.
 */
import { useEffect, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { usePhotoViewer } from '@/core/ui/photos/usePhotoViewer';
import { revealAnchorSoon } from '@/core/ui/revealInScroll';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { formatRooms } from '@/offers/fields/formatRooms';
import { HotelMap } from '@/offers/hotels/HotelMap';
import { HotelRoomCard } from '@/offers/hotels/HotelRoomCard';
import { Stars } from '@/offers/hotels/Stars';
import { roomsOf } from '@/offers/hotels/stayParty';
import { mapPositionOf } from '@/trips/facts/position';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { type HotelPageAddress, readHotelPage } from '../../criteria/hotelResultsRoute';
import { ResultsSkeleton } from '../ResultsSkeleton';
import { HotelBookBar } from './HotelBookBar';
import { hotelPageTexts } from './hotelPageTexts';
import { PhotoCarousel } from './PhotoCarousel';
import { useHotelPage } from './useHotelPage';

/** One hotel for the days and the people of a search: its rooms, and where to book them. */
export function HotelPage({ address }: { address: HotelPageAddress }) {
  const t = useTexts(hotelPageTexts, clientTexts);
  const locale = useLocale();
  const opened = readHotelPage(address);
  const { search, tracked } = opened;
  const { hotel, online, error, retry, rooms, room, choose, isGone, offer } = useHotelPage(opened);
  const { viewer, viewPhotos } = usePhotoViewer();
  // With || an empty name from the backend also gives way to the opener's name, which ?? would not
  // do.
  const name = hotel?.name || opened.name;
  const dates = { from_date: search.check_in_date, to_date: search.check_out_date };
  const position = mapPositionOf(hotel);
  const scroller = useRef<ScrollView>(null);
  // The spot to scroll to: the warning banner if the tracked room is gone, else the list of rooms.
  // Just one of the two may hold this ref at a time, hence the undefined ref on the list when
  // isGone is true.
  const choice = useRef<View>(null);
  // Waits for the hotel, because neither the banner nor the list of rooms is drawn before it.
  // Being a boolean, it also keeps the effect from scrolling again when a later load brings a new
  // hotel object.
  const goesToRoom = !!tracked && !!hotel;
  useEffect(() => {
    // The refs are passed as functions so that they are read when the scrolling happens, not when
    // it is planned. What revealAnchorSoon returns becomes the cleanup of the effect.
    if (goesToRoom)
      return revealAnchorSoon(
        () => choice.current,
        () => scroller.current,
      );
  }, [goesToRoom]);
  // An error comes first and is shown even beside a loaded hotel. Being offline counts only while
  // there is no hotel, so a page that is already filled gets no notice merely because the
  // connection drops.
  const problem = error
    ? getNetworkErrorMessage(error, t('hotel.load_failed'))
    : !online && !hotel && t('common.network_failed');
  // The bar's title prefers the opener's name and so stays the same when the hotel arrives, while
  // the heading in the page prefers the loaded name. The skeleton needs hotel to be undefined and
  // no problem, so it never stands together with the error notice.
  return (
    <Screen
      back
      title={opened.name || name || t('hotel.hotel')}
      subtitle={formatPlanDates(dates, locale)}
      padded={false}
      scroller={(view) => void (scroller.current = view)}
      contentStyle={styles.page}
      footer={<HotelBookBar name={name} search={search} hotel={hotel} offer={offer} />}
    >
      {!!hotel?.photos.length && <PhotoCarousel name={name} photos={hotel.photos} height={240} />}
      <View style={styles.facts}>
        <Text heading size="large" weight="bold">
          {name}
        </Text>
        <Stars rating={hotel?.rating} />
        {hotel?.address && <Text color="textSecondary">{hotel.address.formatted}</Text>}
      </View>
      {position && (
        <View style={styles.part}>
          <HotelMap hotels={[{ name, ...position }]} height={200} />
        </View>
      )}
      {!!hotel?.description && <Text style={styles.part}>{hotel.description}</Text>}
      {problem && (
        <View style={styles.part}>
          <ErrorNotice text={problem} onRetry={retry} />
        </View>
      )}
      {hotel === undefined && !problem && (
        <ResultsSkeleton text={t('hotel.loading')} cardHeight={96} />
      )}
      {tracked && isGone && (
        <View ref={choice} style={styles.part}>
          <Banner
            kind="warning"
            title={[tracked.room_name, tracked.board].filter(Boolean).join(' · ')}
            text={t('hotel.tracked_gone')}
          />
        </View>
      )}
      {!!rooms.length && (
        <View ref={isGone ? undefined : choice} style={styles.rooms}>
          <View>
            <Text heading size="title" weight="bold">
              {t('hotel.select_room')}
            </Text>
            <Text size="small" color="textSecondary">
              {formatRooms(locale, roomsOf(search))}
            </Text>
          </View>
          <View accessibilityRole="radiogroup" style={styles.choice}>
            {rooms.map((one, i) => (
              <HotelRoomCard
                key={one.offerId ?? i}
                room={one}
                selected={one === room}
                onPress={one.offerId ? () => choose(one) : undefined}
                onPhotoPress={viewPhotos}
              />
            ))}
          </View>
        </View>
      )}
      {viewer}
    </Screen>
  );
}

/**
 * The page itself has no side padding, so that the photos reach both edges; the other parts bring
 * their own.
 */
const styles = StyleSheet.create({
  page: { gap: space.l, paddingTop: 0 },
  part: { paddingHorizontal: space.l },
  facts: { gap: space.xs, paddingHorizontal: space.l, paddingTop: space.m },
  rooms: { gap: space.m, paddingHorizontal: space.l },
  choice: { gap: space.m },
});
