export { AgencyMessagesScreen as default } from '@/booking/agency/messages/AgencyMessagesScreen';
