/*
 * Maps the names of the jobs map and its filter screen to functions that import each one when
 * called.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import type { ScreenLoaders } from '@/navigation/screenLoaders';

/** The map of jobs. */
export const jobsScreens = {
  [S.JOBS_SCREEN]: () => import('./JobsScreen').then((module) => module.JobsScreen),
  [S.JOB_FILTER_SCREEN]: () => import('./JobFilterScreen').then((module) => module.JobFilterScreen),
} satisfies ScreenLoaders;
