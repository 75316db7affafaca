/*
 * Wraps content in the shared HTML shell and gives its scripts two ways to reach the app. `tell`
 * sends a message as JSON text; `openLink` follows an app link, through the parent window when
 * framed, or through the browser build when the page stands alone. The bridge is placed before the
 * content, so a script in the content may call both while the page is still loading.
 */
import { html } from 'hono/html';
import type { HtmlEscapedString } from 'hono/utils/html';

/**
 * Hono's `html` gives a promise as soon as one of its nested values is one. Both forms are
 * accepted here because the template resolves them when the content is put in, so callers needn't
 * await.
 */
export type Markup = HtmlEscapedString | Promise<HtmlEscapedString>;

/** Speaks to the app that shows the page in a web view: the phone's bridge, or the browser's parent window. */
const BRIDGE = html`<script>
  const tell = (message) => {
    const text = JSON.stringify(message);
    if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(text);
    else window.parent.postMessage(text, location.origin);
  };
  /** Leads back into the app by one of its links. */
  const openLink = (link) => {
    if (window.ReactNativeWebView) location.href = link;
    else if (window.parent !== window) window.parent.postMessage({ link }, location.origin);
    else location.href = document.body.dataset.app + '?link=' + encodeURIComponent(link);
  };
</script>`;

/** One of the service's web pages. `app` is the address of the browser build. */
export const page = (title: string, app: string, content: Markup) => html`<!doctype html>
  <html lang="zh-Hant">
    <head>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>${title}</title>
      <style>
        body { margin: 0 auto; padding: 24px 20px; max-width: 420px; color: #2f3a36; font: 16px/1.6 'Noto Sans TC', system-ui, sans-serif; }
        h1 { font-size: 20px; }
        button, a.button { box-sizing: border-box; display: block; width: 100%; min-height: 48px; margin: 12px 0; padding: 10px; border: 0; border-radius: 24px; background: #69d7a5; color: #00513f; font: inherit; font-weight: 700; text-align: center; text-decoration: none; cursor: pointer; }
        .quiet { background: #eef2f0; }
        input, textarea { box-sizing: border-box; width: 100%; padding: 10px; border: 1px solid #cfd8d4; border-radius: 8px; font: inherit; }
        label { display: block; margin: 12px 0; }
      </style>
    </head>
    <body data-app="${app}">
      ${BRIDGE}
      <h1>${title}</h1>
      ${content}
    </body>
  </html>`;
