/** Where the local backend is when the build names none: an Android emulator's way to its machine. */
export const localServer = 'http://10.0.2.2:8090';
