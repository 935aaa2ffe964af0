export { GuideDeparturesScreen as default } from '@/agencies/departures/guide/GuideDeparturesScreen';
