import type { ScreenName } from '@/constants/screenNames';
import type { MoveOptions } from './history';

type Move = (name: ScreenName, params?: object, options?: MoveOptions) => void;

type Container = {
  getState?: () => { routes: { name: string }[] } | undefined;
  navigate: Move;
  replace: Move;
  push: Move;
};

let container: Container | null = null;

/** Navigation for code outside components. The root hands in its own navigation object. */
export const NavigationService = {
  setContainer(next: Container) {
    container = next;
  },

  getCurrentRouteName(): string {
    try {
      const name = container?.getState?.()?.routes.at(-1)?.name;
      if (name) return name;
      console.warn('No screen is shown yet.');
    } catch (error) {
      console.warn(error);
    }
    return 'unknown';
  },

  navigate: ((name, params = {}) => container?.navigate(name, params)) as Move,
  replace: ((name, params = {}) => container?.replace(name, params)) as Move,
  push: ((name, params = {}) => container?.push(name, params)) as Move,
};
