/**
 * What a button of a dialog does, as data: names of the dialog's actions, in the order in which they run, each with
 * its argument if it has one. The order matters: some dialogs close before they move on, others after.
 */
export type Step<Action extends string = string> = Action | readonly [Action, unknown];
export type Steps<Action extends string = string> = readonly Step<Action>[];

// biome-ignore lint/suspicious/noExplicitAny: each action knows its own argument
type Actions<Action extends string> = { [Name in Action]?: ((argument?: any) => void) | null };

export function runSteps<Action extends string>(steps: Steps<Action>, actions: Actions<Action>) {
  for (const step of steps) {
    if (typeof step === 'string') actions[step]?.();
    else actions[step[0]]?.(step[1]);
  }
}
