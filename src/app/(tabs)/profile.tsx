import { ProfileScreen } from '@/profile/ProfileScreen';
import { FIRST_TAB } from '@/start/firstTab';

export default function Profile() {
  return <ProfileScreen home={FIRST_TAB} />;
}
