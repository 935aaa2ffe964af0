export const localServer = 'http://127.0.0.1:8090';
