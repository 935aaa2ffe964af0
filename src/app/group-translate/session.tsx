export { GroupTranslateSessionScreen as default } from '@/translate/group/screens/session/GroupTranslateSessionScreen';
