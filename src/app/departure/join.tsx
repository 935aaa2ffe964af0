export { JoinByCodeScreen as default } from '@/booking/departures/code/JoinByCodeScreen';
