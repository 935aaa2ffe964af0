export { NotFoundScreen as default } from '@/start/NotFoundScreen';
