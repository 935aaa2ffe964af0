export { VoiceChoiceScreen as default } from '@/voices/choice/VoiceChoiceScreen';
