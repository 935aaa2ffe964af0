export const reloadApp = (): true | undefined => {
  location.reload();
  return true;
};
