// Tests unpack as the browser does.
export { unpackArchive } from './archive.web';
