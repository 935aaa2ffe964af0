/** The app on the traveller's watch. */
export interface Watch {
  isReachable(): boolean;
  /** In the place of all that it showed before. */
  show(context: object): Promise<void>;
}

// There is no app for a watch yet.
export const watch: Watch = {
  isReachable: () => false,
  show: async () => undefined,
};
