/*
 * Moves to the help centre with a callback that drops whatever it is given, so a press event never
 * becomes route parameters.
 */
import { useCallback } from 'react';
import { ScreenNames } from '@/constants/screenNames';
import { useAppNavigation } from './useAppNavigation';

export function useGoToHelpCenter() {
  const { replace } = useAppNavigation();
  const goToHelpCenter = useCallback(() => replace(ScreenNames.HELP_CENTER_SCREEN), [replace]);
  return { goToHelpCenter };
}
