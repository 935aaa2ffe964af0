/** In a file of its own: the app looks at it at every start, and loads the rest when something waits. */
export const PLACE_QUEUE_KEY = '@custom_place_queue';
