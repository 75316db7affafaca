/** What a provider answers; the service reads it as it is. `type` "cancelled": the rider closed the dialog. */
export type GoogleSignInResult = { type?: string; data?: Record<string, unknown> | null } & Record<string, unknown>;

export type GoogleSignInClient = {
  /** Rejects on phones without the provider's services. */
  hasPlayServices(): Promise<boolean>;
  signIn(): Promise<GoogleSignInResult>;
  revokeAccess(): Promise<unknown>;
};

export type AppleSignInModule = {
  isAppleSignInSupported(): Promise<boolean>;
  /** E-mail address and name are asked for. null: the rider closed the dialog. */
  signInWithApple(nonce: string | undefined): Promise<Record<string, unknown> | null>;
  /** Whether the provider still knows this rider as authorised. */
  isAppleAuthorized(user: string): Promise<boolean>;
};
