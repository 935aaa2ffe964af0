import type { Ability } from '@/languages/languageNeeds';

import type { RunPart } from '../run/offlineRun.types';

/** What one press would save. */
export interface OfflineSelection {
  includeTrip: boolean;
  includeAssistant: boolean;
  languageParts: Ability[];
  languages: string[];
  bytes: Partial<Record<RunPart, number>>;
  totalBytes: number;
}

export interface StatusRow {
  id: RunPart;
  title: string;
  right: string;
  rightTone: 'ok' | 'error' | 'muted' | 'active';
}

export interface ExtraRow {
  id: RunPart;
  title: string;
  sub: string;
  /** Empty while it is being worked out. */
  size: string;
  checked: boolean;
}

export interface InfoLine {
  text: string;
  tone: 'ok' | 'muted';
}

export interface Extras {
  label: string;
  hint: string;
  checked: boolean;
  /** What is ticked with all of them. */
  allIds: RunPart[];
  rows: ExtraRow[];
}

export interface IdleCard {
  phase: 'idle';
  body: string;
  error?: string;
  primaryLabel: string;
  selection: OfflineSelection;
  extras?: Extras;
  info: InfoLine[];
  /** Everything that works already, in place of extras. */
  coveredText?: string;
}

export interface RunningCard {
  phase: 'downloading' | 'paused';
  body: string;
  progress: { percent: number; title: string; bytes?: string };
  rows: StatusRow[];
}

export interface DoneCard {
  phase: 'done';
  body: string;
  error?: string;
  savedLabel: string;
  /** What the trip has come without, in place of the label. */
  lacks?: string;
  rows: StatusRow[];
  /** What can still be added. */
  add?: { label: string; selection: OfflineSelection };
}

export type OfflineCardModel = IdleCard | RunningCard | DoneCard;
