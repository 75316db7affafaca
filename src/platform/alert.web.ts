/*
 * Builds a modal dialog from plain DOM elements: title, message if there is one, then the buttons
 * one below the other. Nothing is kept between calls; each dialog is taken out of the page by its
 * own buttons.
 */
import type { SystemAlert } from './alert.types';
import { countedButtons } from './openAlerts';

/**
 * `pre-line` keeps the line breaks of a message, which HTML would otherwise fold into spaces.
 */
const CARD =
  'border:0;border-radius:14px;padding:20px;width:min(78vw,300px);box-sizing:border-box;text-align:center;' +
  'font:15px/1.5 "Noto Sans TC",sans-serif;color:#00513f;white-space:pre-line;box-shadow:0 8px 30px #0004';
const BUTTON =
  'display:block;width:100%;min-height:44px;border:0;border-top:1px solid #ececec;background:none;' +
  'font:inherit;font-weight:500;color:#007aff;cursor:pointer';

/** The browser's own alert blocks the page and has no buttons of ours, so a dialog element plays the system's. */
export function showAlert({ title, message, buttons = [{ text: '確定' }] }: SystemAlert) {
  const dialog = document.createElement('dialog');
  dialog.style.cssText = CARD;
  dialog.setAttribute('role', 'alertdialog');
  dialog.setAttribute('aria-label', title);
  // Escape raises `cancel`, whose default would close the dialog without any `onPress`.
  dialog.addEventListener('cancel', (event) => event.preventDefault());

  const heading = document.createElement('strong');
  heading.textContent = title;
  dialog.append(heading);
  if (message) {
    const text = document.createElement('p');
    text.textContent = message;
    dialog.append(text);
  }
  for (const { text, onPress } of countedButtons(buttons)) {
    const button = document.createElement('button');
    button.style.cssText = BUTTON;
    button.textContent = text;
    button.addEventListener('click', () => {
      // Gone before the handler runs, so a handler that opens another alert does not stack it on
      // this one.
      dialog.remove();
      onPress?.();
    });
    dialog.append(button);
  }
  document.body.append(dialog);
  // `showModal` throws for a dialog that is not in the document, so it comes after the append.
  dialog.showModal();
}
