/*
 * Signs riders in with Google or Apple on the phone. The Google calls go through one function that
 * configures the library on first use, so none reaches it unconfigured and loading the module sets
 * nothing up. Apple's calls need no such step.
 */
import { GoogleSignin } from '@react-native-google-signin/google-signin';
import * as AppleAuthentication from 'expo-apple-authentication';
import { EnvConfig } from '@/constants/environment';
import type { AppleSignInModule, GoogleSignInClient, GoogleSignInResult } from './signIn.types';

let isConfigured = false;

function configured() {
  if (!isConfigured) {
    GoogleSignin.configure({
      scopes: ['email', 'profile'],
      webClientId: EnvConfig.GOOGLE_WEB_CLIENT_ID,
      iosClientId: EnvConfig.GOOGLE_IOS_CLIENT_ID,
      offlineAccess: true,
      forceCodeForRefreshToken: true,
    });
    // Set after the call, so that a configuration that throws is tried again next time.
    isConfigured = true;
  }
  return GoogleSignin;
}

export const googleSignInClient: GoogleSignInClient = {
  // Being async, these three turn an error thrown while configuring into a rejection.
  hasPlayServices: async () => configured().hasPlayServices(),
  signIn: async () => (await configured().signIn()) as GoogleSignInResult,
  revokeAccess: async () => configured().revokeAccess(),
};

export const isAppleSignInSupported: AppleSignInModule['isAppleSignInSupported'] = () =>
  AppleAuthentication.isAvailableAsync();

export const signInWithApple: AppleSignInModule['signInWithApple'] = async (nonce) => {
  const { EMAIL, FULL_NAME } = AppleAuthentication.AppleAuthenticationScope;
  try {
    return { ...(await AppleAuthentication.signInAsync({ requestedScopes: [EMAIL, FULL_NAME], nonce })) };
  } catch (error) {
    // Closing the dialog is an answer, not a failure; other errors go on to the caller.
    if ((error as { code?: string }).code === 'ERR_REQUEST_CANCELED') return null;
    throw error;
  }
};

/**
 * Another state, such as revoked or not found, gives false; a failed look-up rejects.
 */
export const isAppleAuthorized: AppleSignInModule['isAppleAuthorized'] = async (user) =>
  (await AppleAuthentication.getCredentialStateAsync(user)) ===
  AppleAuthentication.AppleAuthenticationCredentialState.AUTHORIZED;
