import { createStore } from './createStore';

export type Route = { name: string; params?: object };

/** The app's own way back, oldest first: the navigator itself only ever holds one screen. */
export class RoutesStore {
  previousRoutes: Route[] = [];

  addPreviousRoute(route: Route) {
    this.previousRoutes = [...this.previousRoutes, route];
  }

  removeLastPreviousRoute() {
    this.previousRoutes = this.previousRoutes.slice(0, -1);
  }

  clearRoutes() {
    this.previousRoutes = [];
  }
}

/** Read when a move begins; changing it renders nothing again. */
export const routeStore = new RoutesStore();

/** Where the last move through the navigation hook led. Links and the first screen don't write it. */
export const useCurrentRouteStore = createStore({ currentRoute: null as Route | null }, (set) => ({
  setCurrentRoute: (currentRoute: Route) => set({ currentRoute }),
}));
