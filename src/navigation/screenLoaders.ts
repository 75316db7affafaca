import type { ComponentType } from 'react';
import type { RegisteredScreen } from './screenRegistry';

// biome-ignore lint/suspicious/noExplicitAny: the navigator gives every screen its own route
export type ScreenComponent = ComponentType<any>;

/** What is rendered for a screen's name. Behind an `import()`, its code is loaded when it is first opened. */
export type ScreenLoaders = Partial<Record<RegisteredScreen, () => Promise<ScreenComponent>>>;
