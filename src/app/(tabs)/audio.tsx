export { VoiceScreen as default } from '@/talk/screen/VoiceScreen';
