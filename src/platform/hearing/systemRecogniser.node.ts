import { oneHearingAtATime } from './oneHearing';
import { scriptedEar } from './scriptedEar';
import type { HearingOptions, SystemRecogniser } from './systemRecogniser.types';

const ear = scriptedEar();

/** For tests: what the phone has, what is said to it, and every hearing that began. */
export const recogniserPhone = {
  allowed: true,
  services: ['com.google.android.googlequicksearchbox'],
  offered: [] as string[],
  installed: [] as string[],
  hearings: [] as HearingOptions[],
  say: ear.say,
};

export const systemRecogniser: SystemRecogniser = {
  permission: async () => recogniserPhone.allowed,
  services: () => recogniserPhone.services,
  start: oneHearingAtATime((options, events) => {
    recogniserPhone.hearings.push(options);
    return ear.open(options, events);
  }),
  hasPacks: () => recogniserPhone.offered.length > 0,
  packs: async () => ({ offered: recogniserPhone.offered, installed: recogniserPhone.installed }),
  async installPack(locale) {
    recogniserPhone.installed.push(locale);
    return 'download_success';
  },
};
