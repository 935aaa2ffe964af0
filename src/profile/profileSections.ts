import { formatNumber } from '@/core/texts/format';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';

import { AccountCard } from './AccountCard';
import { AppFooter } from './AppFooter';
import { CurrencyRow } from './CurrencyRow';
import { DeletionEntry } from './deletion/DeletionEntry';
import { LanguageRow } from './LanguageRow';
import type { Profile, ProfileSection } from './profile.types';
import { profileTexts } from './profileTexts';
import { SignOutButton } from './signOut/SignOutButton';
import { VoiceInputLanguageRow } from './VoiceInputLanguageRow';

const OfflineVoiceRow = lateView<{ profile: Profile }>(() =>
  import('@/languages/OfflineVoiceRow').then((file) => file.OfflineVoiceRow),
);

const hasAccount = ({ user }: Profile) => !user.anonymous;
const isLimited = ({ user }: Profile) => typeof user.max_trips === 'number' && user.max_trips >= 0;

const AssistantRow = lateView<{ profile: Profile }>(() =>
  import('@/assistant/sheet/AssistantRow').then((file) => file.AssistantRow),
);

const DownloadsStorageRow = lateView<{ profile: Profile }>(() =>
  import('@/saving/storage/DownloadsStorageRow').then((file) => file.DownloadsStorageRow),
);

const GroupsRow = lateView<{ profile: Profile }>(() =>
  import('@/agencies/departures/profile/GroupsRow').then((file) => file.GroupsRow),
);
const InviteAgencyRow = lateView<{ profile: Profile }>(() =>
  import('@/agencies/departures/profile/InviteAgencyRow').then((file) => file.InviteAgencyRow),
);
const MessagesRow = lateView<{ profile: Profile }>(() =>
  import('@/agencies/agency/MessagesRow').then((file) => file.MessagesRow),
);
const RecommendationsRow = lateView<{ profile: Profile }>(() =>
  import('@/agencies/packages/RecommendationsRow').then((file) => file.RecommendationsRow),
);

/**
 * The profile from top to bottom. What a feature adds to it is a new row here: when it shows, and
 * its icon, title and press, or a view of its own.
 */
export const profileSections: readonly ProfileSection[] = [
  { key: 'account', View: AccountCard },
  {
    key: 'trips',
    title: 'profile.account_info',
    rows: [
      {
        key: 'trips-created',
        icon: 'map',
        title: 'profile.trips_created',
        value: ({ user, locale }) => formatNumber(locale, user.current_trip_count ?? 0),
      },
      {
        key: 'trips-remaining',
        when: (profile) => isLimited(profile) || !hasAccount(profile),
        icon: 'luggage',
        title: 'profile.trips_remaining',
        value: (profile) =>
          isLimited(profile)
            ? formatNumber(profile.locale, profile.user.trips_remaining ?? 0)
            : profileTexts.t('profile.infinite'),
      },
      {
        key: 'tracked-prices',
        icon: 'trending-down',
        title: 'price_tracking.title',
        press: () => void pushOnce('/search/price-tracking'),
      },
      {
        key: 'my-bookings',
        when: hasAccount,
        icon: 'receipt',
        title: 'profile.my_bookings',
        press: () => void pushOnce('/bookings'),
      },
    ],
  },
  {
    key: 'preferences',
    title: 'profile.preferences',
    rows: [
      { key: 'language', View: LanguageRow },
      { key: 'currency', View: CurrencyRow },
    ],
  },
  {
    key: 'voice',
    title: 'profile.voice',
    rows: [
      { key: 'voice-language', View: VoiceInputLanguageRow },
      { key: 'offline-voice', View: OfflineVoiceRow },
      {
        key: 'voice-choice',
        icon: 'speaker',
        title: 'profile.choose_voice',
        press: () => void pushOnce('/voice-choice'),
      },
      { key: 'assistant', View: AssistantRow },
    ],
  },
  { key: 'groups', when: hasAccount, View: GroupsRow },
  { key: 'agency-messages', View: MessagesRow },
  { key: 'agency-tours', View: RecommendationsRow },
  { key: 'downloads-storage', View: DownloadsStorageRow },
  { key: 'invite-agency', View: InviteAgencyRow },
  { key: 'sign-out', when: hasAccount, View: SignOutButton },
  { key: 'deletion', when: hasAccount, View: DeletionEntry },
  { key: 'footer', View: AppFooter },
];
