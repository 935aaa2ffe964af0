export { GroupTranslateLandingScreen as default } from '@/translate/group/screens/join/GroupTranslateLandingScreen';
