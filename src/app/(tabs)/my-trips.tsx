export { MyTripsScreen as default } from '@/trips/list/MyTripsScreen';
