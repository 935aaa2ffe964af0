/*
 * Turns an answered request into the short reply of the conversation. A needed sign-in and a
 * failure are dealt with first. Otherwise a writer, picked by the page asked for or else by the
 * command, gives a sentence and the words in it that may lead on. These words become a link only
 * if something was opened and they really occur in the text. How the request was understood is
 * told in a separate note.
 */
import { isReferring } from '@/sentences/cues';
import type { CommandArgs } from '@/records/voiceCommand';
import { namedTrip } from '@/saving/namedTrip';

import { argumentText } from '../commands/argumentText';
import { type AskedPage, askedPage } from '../commands/askedPages';
import type { CommandResult } from '../commands/command.types';
import type { CommandReply } from '../history/commandHistory.types';
import { describeVoiceDownload, downloadsLabel } from './downloadReply';
import { describePlanRequest } from './planRequest';
import { replyTexts } from './replyTexts';

const { t } = replyTexts;

/** What a reply is made of. An earlier turn of the conversation knows less than a fresh result. */
export type AnsweredRequest = Pick<CommandResult, 'success'> &
  Partial<Omit<CommandResult, 'command'>> & { command: string };

/** `link` is a part of the text. */
type Sentence = { text: string; link?: string; spoken?: boolean };
/**
 * Writers choose words only. They may name link words without looking at `navigatedTo`, because
 * `writeReply` decides whether a link comes of them.
 */
type Writer = (request: AnsweredRequest, args: CommandArgs) => Sentence;

/**
 * Goes into the sentence as a parameter and is given again as the link, so that both hold the same
 * word in the current locale.
 */
const opened = () => t('audio_reply.opened');

/**
 * Takes the first that isn't empty: the selected place, the words said, the resolved reference,
 * then a general phrase. Words that only refer are skipped: “there” resolved to Rome gives “Rome”.
 */
function placeName(request: AnsweredRequest, args: CommandArgs): string {
  const said = argumentText(args.destination);
  return (
    request._selectedDestination?.name ||
    (isReferring(said) ? '' : said) ||
    request.contextResolution?.value ||
    t('audio_reply.the_place')
  );
}

/**
 * May come out empty, and each caller then puts in its own general words. A known trip name wins
 * over the region that was said.
 */
function tripName({ _selectedDestination, tripName: name }: AnsweredRequest, args: CommandArgs) {
  // "Remove the Eiffel Tower" names no trip.
  const said = args.about === 'stop' ? '' : argumentText(args.region);
  return _selectedDestination?.name || (name ? namedTrip(name) : said);
}

const told: Writer = ({ responseText }) => ({
  text: responseText || t('audio_reply.done'),
  spoken: true,
});

/**
 * The link words come from the same `downloadsLabel` that the sentence is built with. Other
 * verdicts opened no list and get no link.
 */
const download: Writer = ({ download: verdict, responseText }) =>
  verdict
    ? {
        text: describeVoiceDownload(verdict).text,
        link: verdict.verdict === 'opened' ? downloadsLabel() : undefined,
      }
    : { text: responseText || t('audio_reply.done') };

type Key = keyof typeof replyTexts.rows;

/**
 * The text is looked up inside the inner function: `PAGES` is built once, when the module loads,
 * but the locale can change later.
 */
const page =
  (key: Key): Writer =>
  () => {
    const name = t(key);
    return { text: t('audio_reply.trip_overview', { name }), link: name };
  };
const translator =
  (key: Key): Writer =>
  () => ({ text: t(key, { opened: opened() }), link: opened() });

const PAGES: Record<AskedPage, Writer> = {
  profile: page('audio_reply.profile'),
  settings: page('audio_reply.settings'),
  prices: page('audio_reply.tracked_prices'),
  // An answer in words replaces the sentence about the page. It has no link then, since `told`
  // names none.
  bookings: (request, args) =>
    (request.responseText ? told : page('audio_reply.bookings'))(request, args),
  documents: page('audio_reply.documents'),
  expenses: page('audio_reply.expenses'),
  picture: translator('audio_reply.picture_translate'),
  phrase: translator('audio_reply.live_translate'),
  safety: told,
  checkIn: (request, args) =>
    (request.responseText ? told : page('audio_reply.check_in'))(request, args),
};

const WRITERS: Record<string, Writer> = {
  // No link words, so the reply stays without a link even when `navigatedTo` is set.
  PlanTrip: (_, args) => ({
    text: t('audio_reply.plan_trip_started', { query: describePlanRequest(args) }),
  }),
  ModifyTrip(request, args) {
    const name = tripName(request, args) || t('audio_reply.your_trip');
    return { text: t('audio_reply.modify_trip', { name }), link: name };
  },
  NavigateToUserTripPreferenceOverview(request, args) {
    if (args.action === 'delete') {
      const name = tripName(request, args) || t('audio_reply.your_trip');
      return { text: t('audio_reply.delete_trip', { name }), link: name };
    }
    // Without a name, `own` decides between the single trip and the plural.
    const name =
      tripName(request, args) || t(args.own ? 'audio_reply.your_trip' : 'audio_reply.your_trips');
    return { text: t('audio_reply.trip_overview', { name }), link: name };
  },
  DestinationAudioGuide(request, args) {
    const name = placeName(request, args);
    return { text: t('audio_reply.audio_guide', { name }), link: name, spoken: true };
  },
  NavigateToDestination(request, args) {
    const name = placeName(request, args);
    return { text: t('audio_reply.destination', { name }), link: name };
  },
  DirectionsToDestination: (request, args) => ({
    text: t('audio_reply.directions', { name: placeName(request, args), opened: opened() }),
    link: opened(),
  }),
  NavigateToUserDayItinerary({ openedDay }, args) {
    const n = argumentText(args.dayId);
    // The day that was really opened wins over the one asked for. With `dayId` 3 and no
    // `openedDay` this gives “Day 3”; a blank `dayId` leaves it empty, and the reply is just
    // “Done.”
    const day = openedDay ?? (n && t('audio_reply.day_n', { n }));
    if (!day) return { text: t('audio_reply.done') };
    return { text: t('audio_reply.day', { day }), link: day };
  },
  WhereAreWeGoing: told,
  AnswerQuestion: told,
  SearchFlights(_, args) {
    const from = argumentText(args.start_location);
    const to = argumentText(args.end_location);
    // Each mix of known ends has its own sentence, so no gap is left in the text. Only `to` as
    // Oslo picks `flights_to`: “Flights to Oslo opened.”
    const key = from && to ? 'flights' : to ? 'flights_to' : from ? 'flights_from' : 'flights_any';
    return { text: t(`audio_reply.${key}`, { from, to, opened: opened() }), link: opened() };
  },
  SearchHotels(_, args) {
    const region = argumentText(args.region);
    const key = region ? 'hotels' : 'hotels_any';
    return { text: t(`audio_reply.${key}`, { region, opened: opened() }), link: opened() };
  },
  SearchActivities(_, args) {
    const region = argumentText(args.region);
    const key = region ? 'activities' : 'activities_any';
    return { text: t(`audio_reply.${key}`, { region, opened: opened() }), link: opened() };
  },
  SearchRestaurants(_, args) {
    const cuisine = argumentText(args.cuisine);
    const region = argumentText(args.region);
    // The region wins when both are given: sushi in x becomes “Restaurants in x opened.” in
    // English.
    const key = region ? 'region' : cuisine ? 'cuisine' : 'any';
    return {
      text: t(`audio_reply.restaurants_${key}`, { cuisine, region, opened: opened() }),
      link: opened(),
    };
  },
  LiveTranslate: translator('audio_reply.live_translate'),
  DownloadTripOffline: download,
  DownloadAssistant: download,
  ShowDownloads: download,
};

/**
 * The link is offered on trust: “Done.” doesn't contain the word, so `writeReply` leaves it out
 * there. Unlike `told`, it is spoken only if there is an answer to speak.
 */
const anyOther: Writer = ({ responseText }) => ({
  text: responseText || t('audio_reply.done'),
  link: opened(),
  spoken: !!responseText,
});

const SIGN_IN_FOR = {
  PlanTrip: 'plan',
  NavigateToUserTripPreferenceOverview: 'trips',
  NavigateToUserDayItinerary: 'trips',
  WhereAreWeGoing: 'trips',
  ModifyTrip: 'modify',
  DownloadTripOffline: 'offline',
} as const;

/**
 * A command without a purpose of its own gets the default words. `Object.hasOwn` keeps inherited
 * names such as `toString` from passing as entries.
 */
function signIn(command: string): string {
  const purpose = Object.hasOwn(SIGN_IN_FOR, command)
    ? SIGN_IN_FOR[command as keyof typeof SIGN_IN_FOR]
    : 'default';
  return t('audio_reply.sign_in', { what: t(`audio_reply.sign_in_${purpose}`) });
}

/** How the request was understood, where that is more than its words say. */
function noteOf({ conversationContext, contextResolution }: AnsweredRequest): string {
  const parts: string[] = [];
  const text = conversationContext?.resolvedText.trim();
  // Both sides are trimmed, so spaces at the ends alone don't count as a different understanding.
  if (text && text !== conversationContext?.originalText.trim())
    parts.push(t('audio_reply.note_understood', { text }));
  if (contextResolution) {
    const { trigger, value, borrowedFrom } = contextResolution;
    // With a trigger the note says what the word stood for, as in “there” = Rome. Without one it
    // quotes the earlier sentence that the value was taken from.
    parts.push(
      trigger
        ? t('audio_reply.note_trigger', { trigger, value })
        : t('audio_reply.note_from', { from: borrowedFrom.text }),
    );
  }
  return parts.join(' · ');
}

function writeReply(request: AnsweredRequest): CommandReply {
  const { command, success, needsLogin, error, navigatedTo, navigationParams, help } = request;
  // Has to come before the check of `success`, or a request that failed for want of a sign-in
  // would show its error instead.
  if (needsLogin) return { text: signIn(command) };
  if (!success) return { text: error || t('audio_reply.failed') };

  const args = request.matchResult?.args ?? {};
  const asked = askedPage(args);
  const byCommand = Object.hasOwn(WRITERS, command) ? WRITERS[command] : anyOther;
  // The page asked for outranks the command, whose writer is used only when the arguments name no
  // page.
  const write = asked ? PAGES[asked] : byCommand;
  const { text, link: label, spoken } = write(request, args);
  const note = noteOf(request);
  // An empty object counts as no parameters, so the link then has no `params` key at all.
  const params =
    navigationParams && Object.keys(navigationParams).length ? { params: navigationParams } : {};
  // Empty parts are left out rather than set to undefined. The check with `includes` means that a
  // translation which changes the link words loses the link but keeps its text.
  return {
    text,
    ...(navigatedTo &&
      label &&
      text.includes(label) && { link: { label, href: navigatedTo, ...params } }),
    ...(spoken && { spoken }),
    ...(note && { note }),
    ...(help && { help }),
  };
}

/** The short reply that the conversation shows to a request, and how it came to be understood so. */
export function buildCommandReply(request: AnsweredRequest): CommandReply {
  const { whomToCall } = request;
  // Added outside `writeReply`, so that it also reaches the replies for a sign-in and for a
  // failure, which return early there.
  return { ...writeReply(request), ...(whomToCall && { whomToCall }) };
}
