/** Stands first in the scrolled content, so that the card covers nothing. */
export function PostPlanSpacer(_props: { height: number }) {
  return null;
}
