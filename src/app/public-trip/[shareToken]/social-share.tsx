import { useRouteParams } from '@/core/ui/routeParams';
import { SharedFilmScreen } from '@/film/screen/SharedFilmScreen';

export default function SocialShareScreen() {
  const { shareToken = '', avatar } = useRouteParams<'shareToken' | 'avatar'>();
  return <SharedFilmScreen key={shareToken} shareToken={shareToken} avatarStyle={avatar} />;
}
