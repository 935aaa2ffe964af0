export { stripeSheet } from './stripeSheet.web';
