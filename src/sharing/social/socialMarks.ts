/*
 * Keeps the mark of each app as a function that takes two colours and gives a list of shapes.
 * Marks in the colours of their brand ignore both, the others are drawn with what the caller
 * passes. The type of the record asks for an entry for every app but `xiaohongshu`, so a new
 * `SocialApp` without a mark does not compile.
 */
import { providerMarks } from '@/account/signIn/providerMarks';
import { circle } from '@/core/ui/circle';
import type { Shape } from '@/platform/drawing/drawing.types';

import type { SocialApp } from './socialApps';

const line = (path: string, stroke: string, strokeWidth: number): Shape => ({
  path,
  stroke,
  strokeWidth,
});

/** Each on a field of 24 by 24 points. `ink` is the colour of text, `ground` that of the button. */
export const socialMarks: Record<
  Exclude<SocialApp, 'xiaohongshu'>,
  (ink: string, ground: string) => Shape[]
> = {
  // The second line is broken between 10.6 and 13.3 across, where the slanted outline lies, so
  // that the inside of the outline stays empty.
  x: (ink) => [
    line('M3.5 3.5H8L20.5 20.5H16Z', ink, 1.7),
    line('M4 20.5L10.6 13.2M13.3 10.2L19.4 3.5', ink, 1.9),
  ],
  // The disc comes first and the letter after it, to lie on top.
  facebook: () => [
    { path: circle(12, 12, 11, 11), fill: '#1877F2' },
    {
      path: 'M10.4 23V14H7.8V10.7H10.4V8.6Q10.4 4.6 14.3 4.6H16.4V7.7H15Q13.7 7.7 13.7 9V10.7H16.3L15.8 14H13.7V23Z',
      fill: '#FFFFFF',
    },
  ],
  whatsapp: () => [
    line(circle(12.4, 11.6, 9, 9), '#25D366', 2.2),
    { path: 'M3.6 15.2L1.8 22.2L8.9 20.3Z', fill: '#25D366' },
    line('M9.1 8.2C8.8 12 12 15.2 15.8 14.9', '#25D366', 2.8),
  ],
  instagram: () => [
    line(
      'M8 2.5H16A5.5 5.5 0 0 1 21.5 8V16A5.5 5.5 0 0 1 16 21.5H8A5.5 5.5 0 0 1 2.5 16V8A5.5 5.5 0 0 1 8 2.5Z',
      '#E4405F',
      2.2,
    ),
    line(circle(12, 12, 4.3, 4.3), '#E4405F', 2.2),
    { path: circle(17.3, 6.7, 1.3, 1.3), fill: '#E4405F' },
  ],
  tiktok: (ink) => [
    line('M13.2 3V15.8A4.5 4.5 0 1 1 8.7 11.3M13.2 3C13.5 6.4 15.9 8.6 19.3 8.9', ink, 3),
  ],
  wechat: (_ink, ground) => providerMarks.wechat(ground),
};
