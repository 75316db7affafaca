let running: Promise<void> | null = null;
let endRunning = () => {};

/**
 * The check of the device stands between the rider and the app, and on a slow line the app's own large reads would hold
 * it up. Those that begin or repeat from now on wait until the answered function is called.
 */
export function beginDeviceCheck() {
  let end = () => {};
  const check = new Promise<void>((resolve) => {
    end = resolve;
  });
  running = check;
  // Whoever waits for the one before goes on to wait for this one.
  endRunning();
  endRunning = end;
  return () => {
    if (running === check) running = null;
    end();
  };
}

/** Without a check nobody waits. */
export const deviceCheckEnd = async () => {
  while (running) await running;
};
