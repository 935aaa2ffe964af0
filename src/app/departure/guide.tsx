export { GuideDeparturesScreen as default } from '@/booking/departures/guide/GuideDeparturesScreen';
