import type { ComponentType } from 'react';

import type { LocaleCode } from '@/core/texts/locales';
import type { IconName } from '@/core/ui/Icon';
import type { User } from '@/records/user';

import type { profileTexts } from './profileTexts';
import type { AccountSettings } from './useAccountSettings';

type TextKey = keyof typeof profileTexts.rows | 'price_tracking.title';

/** What every part of the profile is given. */
export interface Profile {
  user: User;
  locale: LocaleCode;
  settings: AccountSettings;
  /** For a guest. */
  signIn: () => void;
  /** Where a sign-out leads. */
  home: string;
}

interface Part {
  key: string;
  /** Left out, it always shows. */
  when?: (profile: Profile) => boolean;
}

interface OwnView extends Part {
  View: ComponentType<{ profile: Profile }>;
}

interface PlainRow extends Part {
  icon: IconName;
  title: TextKey;
  /** Stands at the row's end. */
  value?: (profile: Profile) => string;
  /** Opens what the row is the way to. */
  press?: (profile: Profile) => void;
}

type ProfileRow = PlainRow | OwnView;
export type ProfileSection = (Part & { title: TextKey; rows: readonly ProfileRow[] }) | OwnView;
