import { circle } from '@/core/ui/circle';
import type { Shape } from '@/platform/drawing/drawing.types';

/** The marks are drawn on a field of this many units. */
export const MARK_UNITS = 24;

const at = (x: number, y: number, radius: number, degrees: number) => {
  const angle = (degrees * Math.PI) / 180;
  return `${(x + radius * Math.cos(angle)).toFixed(2)} ${(y + radius * Math.sin(angle)).toFixed(2)}`;
};

/** A piece of the ring that a "G" is made of; degrees run clockwise from the right. */
const arc = (from: number, to: number) =>
  `M${at(12, 12, 11, from)}A11 11 0 0 1 ${at(12, 12, 11, to)}L${at(12, 12, 6.6, to)}A6.6 6.6 0 0 0 ${at(12, 12, 6.6, from)}Z`;

const petal = (degrees: number) =>
  `M${at(12, 18.5, 3, degrees)}Q${at(12, 18.5, 10, degrees - 17)} ${at(12, 18.5, 15, degrees)}Q${at(12, 18.5, 10, degrees + 17)} ${at(12, 18.5, 3, degrees)}Z`;

/** `ground` is the colour of the button: it parts what overlaps. */
export const providerMarks: Record<'google' | 'huawei' | 'wechat', (ground: string) => Shape[]> = {
  google: () => [
    { path: arc(211, 318), fill: '#EA4335' },
    { path: arc(149, 211), fill: '#FBBC05' },
    { path: arc(48, 149), fill: '#34A853' },
    { path: `${arc(0, 48)}M12 9.8H22.8V14.2H12Z`, fill: '#4285F4' },
  ],
  huawei: () => [
    { path: [-172, -147, -121, -98, -82, -59, -33, -8].map(petal).join(''), fill: '#CF0A2C' },
  ],
  wechat: (ground) => [
    { path: `${circle(9, 9.5, 8.2, 6.9)}M3.6 13L3.2 18.6L8 16Z`, fill: '#07C160' },
    { path: circle(6.3, 7.8, 1.1, 1.1) + circle(11.7, 7.8, 1.1, 1.1), fill: ground },
    {
      path: `${circle(16.2, 15.2, 6.6, 5.5)}M18.6 19.5L21.6 22L21.4 17.6Z`,
      fill: '#07C160',
      stroke: ground,
      strokeWidth: 1.2,
    },
    { path: circle(14.1, 13.9, 0.9, 0.9) + circle(18.3, 13.9, 0.9, 0.9), fill: ground },
  ],
};
