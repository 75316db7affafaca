/*
 * Holds one navigation object at module level and passes moves on to it. Until `setContainer` has
 * run, a move does nothing and raises no error.
 */
import type { ForwardMove } from './useAppNavigation';

type Container = {
  getState?: () => { routes: { name: string }[] } | undefined;
  navigate: ForwardMove;
  replace: ForwardMove;
  push: ForwardMove;
};

let container: Container | null = null;

/** Navigation for code outside components. The root hands in its own navigation object. */
export const NavigationService = {
  setContainer(next: Container) {
    container = next;
  },

  getCurrentRouteName(): string {
    try {
      // The last route is the one on top. Without a name, or after an error, the answer is
      // 'unknown'.
      const name = container?.getState?.()?.routes.at(-1)?.name;
      if (name) return name;
      console.warn('No screen is shown yet.');
    } catch (error) {
      console.warn(error);
    }
    return 'unknown';
  },

  navigate: ((name, ...rest) => container?.navigate(name, ...rest)) as ForwardMove,
  replace: ((name, ...rest) => container?.replace(name, ...rest)) as ForwardMove,
  push: ((name, ...rest) => container?.push(name, ...rest)) as ForwardMove,
};
