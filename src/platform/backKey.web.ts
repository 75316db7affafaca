import type { BackKeyModule } from './backKey.types';

const HELD = { isBackHeld: true };

/**
 * Going back uses up an entry of history that was added for it. Browsers pass over entries that follow no press, so the
 * next one is added with the next press: whoever goes back twice in a row gets out.
 */
export const holdBackKey: BackKeyModule['holdBackKey'] = () => {
  const hold = () => {
    if (!history.state?.isBackHeld) history.pushState(HELD, '');
  };
  window.addEventListener('click', hold, { capture: true });
  return () => window.removeEventListener('click', hold, { capture: true });
};
