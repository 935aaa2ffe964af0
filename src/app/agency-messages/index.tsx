export { AgencyMessagesScreen as default } from '@/agencies/agency/messages/AgencyMessagesScreen';
