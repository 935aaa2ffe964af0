// Signing in with Google.
export default function accounts({ front, phone }) {
  // Stays true once `configure` has run, so one call is enough for every later sign-in.
  let isConfigured = false;
  const RNGoogleSignin = {
    getConstants: () => ({ SIGN_IN_CANCELLED: '12501', IN_PROGRESS: 'ASYNC_OP_IN_PROGRESS' }),
    playServicesAvailable: async () => true,
    configure: async () => void (isConfigured = true),
    async signIn() {
      if (!isConfigured) throw new Error('apiClient is null - call configure() first');
      const { person: name } = phone;
      const email = `${name}@example.com`;
      const user = { id: '1', email, name };
      return front.behind({ idToken: `local:${email}:${name}`, scopes: [], user });
    },
  };
  return {
    /** Who signs in. */
    steering: { googleAccount: (name) => void (phone.person = name) },
    turbo: { RNGoogleSignin },
  };
}
