export { HomeScreen as default } from '@/trips/explore/HomeScreen';
