import { isAboutRideUp } from './aboutClimb';
import { isAboutLeaving } from './aboutDays';
import { says } from '../../orders/token';
import type { Question } from './asked';
import { worthAsked } from './guideAsked';
import { insideAsked, isAboutInside } from './insideAsked';
import type { Reply } from './offer';
import {
  christmasAsked,
  eventsAsked,
  flowersAsked,
  isAboutChristmas,
  isAboutEvents,
  isAboutFlowers,
  isAboutSwimming,
  swimAsked,
} from './seasonAsked';
import { climbAsked } from './sightsAsked';
import { leavingAsked } from './waysAsked';

/** What a question can be about, and who knows that. */
export type Row = [
  isAbout: (question: Question) => boolean,
  answer: (question: Question) => Reply | null,
];

/** What goes on in a place at that time of the year, and whether one gets in. */
export const ofPlace: Row[] = [
  [({ is }) => is('better') && !is('bestTime'), () => null],
  [({ is }) => is('missed'), worthAsked],
  // What dogs may do, and when the last train goes, nobody here knows.
  [
    ({ is, tokens }) => is('pets') || (is('ride') && is('when') && says(tokens, 'edge')),
    () => null,
  ],
  [isAboutFlowers, flowersAsked],
  [isAboutChristmas, christmasAsked],
  [isAboutSwimming, swimAsked],
  [isAboutEvents, eventsAsked],
  [isAboutInside, insideAsked],
  [isAboutRideUp, climbAsked],
  [isAboutLeaving, leavingAsked],
];
