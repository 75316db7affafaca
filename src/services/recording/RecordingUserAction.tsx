import type { ReactNode } from 'react';

export function RecordingUserAction({ children }: { children: ReactNode }) {
  return children;
}
