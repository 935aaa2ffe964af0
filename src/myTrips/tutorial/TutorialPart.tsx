import type { ReactNode } from 'react';

import { TutorialTarget } from '@/core/tutorials/tutorialTargets';

export type MyTripsTutorialPart = 'dates' | 'travelers' | 'tags' | 'prices' | 'offline' | 'more';

type Props = { name: MyTripsTutorialPart; when: boolean; children: ReactNode };

/** What the list's tutorial points at, on one of its cards. */
export const TutorialPart = ({ name, when, children }: Props) =>
  when ? <TutorialTarget name={`myTrips.${name}`}>{children}</TutorialTarget> : children;
