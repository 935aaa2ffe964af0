export { DrawnFlight as MapFlight } from './DrawnFlight';
