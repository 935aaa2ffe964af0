export { GroupTranslateHostScreen as default } from '@/translate/group/screens/host/GroupTranslateHostScreen';
