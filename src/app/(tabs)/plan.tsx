export { PlanScreen as default } from '@/trips/plan/PlanScreen';
