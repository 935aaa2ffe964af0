import type { TextParameters } from '@/core/texts/texts';
import type { VoiceCommandType } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { dayTexts } from './dayTexts';
import { offlineTexts } from './offlineTexts';
import type { SavedTrip } from './savedTrips';

export const refusal = (
  command: VoiceCommandType,
  why: keyof typeof offlineTexts.rows,
  parameters?: TextParameters,
): CommandResult => ({ success: false, command, error: offlineTexts.t(why, parameters) });

export const dayNotFound = ({ bundle }: SavedTrip, day: number): string =>
  dayTexts.t('offline_day.not_found', { day, trip: bundle.trip.name });
