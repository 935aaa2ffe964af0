export { redirectSystemPath } from '@/start/links/systemPath';
