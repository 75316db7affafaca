import type { ReactNode } from 'react';

export function DetectNotificationOpenRedirection({ children }: { children: ReactNode }) {
  return children;
}
