export { JoinByCodeScreen as default } from '@/agencies/departures/code/JoinByCodeScreen';
