export { VoiceChoiceScreen as default } from '@/speaking/choice/VoiceChoiceScreen';
