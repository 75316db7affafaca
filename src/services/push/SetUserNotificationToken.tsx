import type { ReactNode } from 'react';

export function SetUserNotificationToken({ children }: { children: ReactNode }) {
  return children;
}
