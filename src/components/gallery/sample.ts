import type { ComponentType } from 'react';

/** One picture of the contact sheets: a component in one state, drawn alone on a phone's window. */
export type Sample = { name: string; group: string; render: ComponentType };
