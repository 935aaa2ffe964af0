export { VoiceScreen as default } from '@/voice/screen/VoiceScreen';
