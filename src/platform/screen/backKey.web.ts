import type * as phone from './backKey';

/** Escape, unless a sheet or a dialog takes it: those listen nearer to the page. */
export const onBackKey = ((leave) => {
  const press = ({ key }: KeyboardEvent) => {
    if (key === 'Escape') leave();
  };
  window.addEventListener('keyup', press);
  return () => window.removeEventListener('keyup', press);
}) satisfies typeof phone.onBackKey;
