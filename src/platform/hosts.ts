/** A phone needs whole addresses; they are taken as they are. */
export const resolveHost = (host: string, _kind: 'http' | 'ws' = 'http') => host;
