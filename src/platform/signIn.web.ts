import type { AppleSignInModule, GoogleSignInClient } from './signIn.types';

/** In the browser the provider's dialog is a question: the local service takes any address. */
export const googleSignInClient: GoogleSignInClient = {
  hasPlayServices: async () => true,
  signIn: async () => {
    const email = window.prompt('Google', 'rider@example.com');
    return email ? { type: 'success', data: { idToken: `browser:${email}`, user: { email } } } : { type: 'cancelled' };
  },
  revokeAccess: async () => null,
};

export const isAppleSignInSupported: AppleSignInModule['isAppleSignInSupported'] = async () => false;
export const signInWithApple: AppleSignInModule['signInWithApple'] = async () => null;
export const isAppleAuthorized: AppleSignInModule['isAppleAuthorized'] = async () => false;
