/** How Expo's modules say that the traveller allows something. */
export const granted = () => ({ status: 'granted', granted: true, canAskAgain: true });
