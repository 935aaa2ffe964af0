export { MyTripsScreen as default } from '@/myTrips/MyTripsScreen';
