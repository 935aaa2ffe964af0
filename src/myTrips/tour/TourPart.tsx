import type { ReactNode } from 'react';

import { TourTarget } from '@/core/tours/tourTargets';

export type MyTripsTourPart = 'dates' | 'travelers' | 'tags' | 'prices' | 'offline' | 'more';

type Props = { name: MyTripsTourPart; when: boolean; children: ReactNode };

/** What the list's tour points at, on one of its cards. */
export const TourPart = ({ name, when, children }: Props) =>
  when ? <TourTarget name={`myTrips.${name}`}>{children}</TourTarget> : children;
