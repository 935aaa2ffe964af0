export type LineIconProps = {
  /** One path on a field of 24 by 24 points. */
  path: string;
  size: number;
  color: string;
  strokeWidth: number;
  filled: boolean;
  mirrored: boolean;
};
