import { useEffect } from 'react';
import { useUserStore } from '@/stores/userStore';

export function CodePushManager() {
  const isChecked = useUserStore((state) => state.isAlreadyCheckedUpdate);
  useEffect(() => {
    if (!isChecked) useUserStore.setState({ isAlreadyCheckedUpdate: true });
  }, [isChecked]);
  return null;
}
