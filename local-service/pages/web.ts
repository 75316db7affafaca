/*
 * Serves the pages for binding and verifying a card, paying a trade and returning to the app,
 * along with the chat and uploaded pictures. The scripts in the pages post to the handlers beside
 * them, which change the world's cards and trades, and then report to the app through `tell` or
 * `openLink`. A card that needs verifying passes from `cardBinding` to `cardVerification` and
 * returns through `appLink`.
 */
import { html } from 'hono/html';
import { bodyOf, Refusal, type ServiceContext, signedIn, subject, worldAddress } from '../context';
import { newId } from '../ids';
import { findTrade, payTrade } from '../riders/payments';
import { riderOfToken } from '../tokens';
import { helpChat } from './help';
import { page } from './page';

/** Pages of the service's web host: the app shows them in a web view or outside. */
export const web = subject();

/**
 * Used by `openLink` when a page is open in a plain browser tab, with neither a web view nor a
 * parent window around it.
 */
const appOf = (c: ServiceContext) => `${worldAddress(c)}app/`;

// The access token comes in the page's own query and goes on as the bare `Authorization` header.
// After the post, `bind` ends in one of three ways: a failure message, the address of the
// verification page, or an app link with status 0.
web.get('/cardBinding', (c) =>
  c.html(
    page(
      '綁定信用卡',
      appOf(c),
      html`<button onclick="bind('4242')">綁定一張可用的卡</button>
        <button class="quiet" onclick="bind('0002')">綁定一張付款會失敗的卡</button>
        <button class="quiet" onclick="bind('4242', true)">需要 3D 驗證</button>
        <button class="quiet" onclick="tell({ messageType: 'BIND_CARD_RESULT_FAILED' })">綁定失敗</button>
        <script>
          const accessToken = new URLSearchParams(location.search).get('accessToken');
          async function bind(lastFour, isToVerify = false) {
            const headers = { Authorization: accessToken, 'Content-Type': 'application/json' };
            const reply = await fetch('cardBinding', { method: 'POST', headers, body: JSON.stringify({ lastFour, isToVerify }) });
            if (!reply.ok) return tell({ messageType: 'BIND_CARD_RESULT_FAILED' });
            const { id } = await reply.json();
            if (isToVerify) return tell({ messageType: 'REDIRECT_TO_3D_VERIFY', data: new URL('cardVerification/' + id, location.href).href });
            openLink('vovodez://bind_card_result?rec_trade_id=card&status=0');
          }
        </script>`,
    ),
  ),
);
web.post('/cardBinding', async (c) => {
  // The rider the header's token belongs to comes first; `signedIn` is asked only when the token
  // leads to nobody.
  const rider = riderOfToken(c.get('world'), c.req.header('Authorization')) ?? signedIn(c);
  const { lastFour = '4242', isToVerify } = await bodyOf<{ lastFour: string; isToVerify: boolean }>(c);
  const id = newId(c.get('world'));
  // The card is stored before any verification, but as invalid if one is due. `cardVerification`
  // finds it by this id and settles `isValid`. When `isToVerify` is left out, the card is valid at
  // once.
  rider.cards.push({ id, accountId: rider.account.id, cardType: 2, lastFour, isValid: !isToVerify });
  return c.json({ id });
});
// The script posts to the page's own address, so the card's id travels in the path. It waits for
// that answer before moving on, so the card is settled by the time the app hears status 0 for
// success or 1 for failure.
web.get('/cardVerification/:cardId', (c) =>
  c.html(
    page(
      '銀行驗證',
      appOf(c),
      html`<button onclick="verify(true)">驗證成功</button>
        <button class="quiet" onclick="verify(false)">驗證失敗</button>
        <script>
          async function verify(isValid) {
            await fetch(location.href, { method: 'POST', body: JSON.stringify({ isValid }) });
            location.href = '../appLink?path=bind_card_result&rec_trade_id=card&status=' + (isValid ? 0 : 1);
          }
        </script>`,
    ),
  ),
);
web.post('/cardVerification/:cardId', async (c) => {
  // An answer without `isValid` counts as a failed verification.
  const { isValid = false } = await bodyOf<{ isValid: boolean }>(c);
  // The request names only the card, so the cards of all riders are searched. An id that fits none
  // changes nothing and still gets an empty answer.
  const card = c
    .get('world')
    .riders.flatMap(({ cards }) => cards)
    .find(({ id }) => id === Number(c.req.param('cardId')));
  if (card) card.isValid = isValid;
  return c.json({});
});

web.get('/getLinePayPrime', (c) =>
  c.html(
    page(
      'LINE Pay',
      appOf(c),
      html`<script>tell({ messageType: 'PRIME_RESULT', data: { prime: crypto.randomUUID() } });</script>`,
    ),
  ),
);

/**
 * Shared by the payment page and its form's post, so an unknown trade ends both with the same 404.
 */
function tradeOf(c: ServiceContext) {
  const trade = findTrade(c.get('world'), c.req.param('tradeId') ?? '');
  if (!trade) throw new Refusal('TRADE_NOT_FOUND', 404);
  return trade;
}
web.get('/line-pay/:tradeId', (c) => {
  // `isOpen` is called apart from its trade here, so it must not depend on `this`.
  const { amount, isSuccess, isOpen, redirectUrl } = tradeOf(c);
  // Payment is checked before openness: a paid trade shows as paid even when it is no longer open.
  const content = isSuccess
    ? html`<p>已付款 ${amount} 元，請回到 App。</p>`
    : !isOpen()
      ? html`<p>這筆款項已無法支付，請回到 App。</p>`
      : html`<p>應付 ${amount} 元</p>
        <form method="post"><button>付款</button></form>
        <a class="button quiet" href="${redirectUrl}">取消</a>`;
  return c.html(page('LINE Pay 付款', appOf(c), content));
});
web.post('/line-pay/:tradeId', (c) => {
  const trade = tradeOf(c);
  payTrade(trade);
  // Status 303 makes the browser fetch the next address with GET instead of repeating the post.
  return c.redirect(trade.redirectUrl, 303);
});

/** Where links outside the app lead: on a phone they open it. */
web.get('/appLink', (c) =>
  c.html(
    page(
      '回到 App',
      appOf(c),
      html`<p>您可以關閉這個分頁，回到原來的 App。</p>
        <button onclick="follow()">在這裡開啟 App</button>
        <script>
          function follow() {
            const query = new URLSearchParams(location.search);
            const path = query.get('path') ?? '';
            query.delete('path');
            openLink('vovodez://' + path + (query.size ? '?' + query : ''));
          }
        </script>`,
    ),
  ),
);

web.route('/', helpChat);

web.get('/pictures/:id', (c) => {
  const picture = c.get('world').uploads.get(Number(c.req.param('id')));
  // Only pictures are shown: nobody's upload may run as a page here.
  if (!picture?.type.startsWith('image/') || picture.type.includes('svg')) throw new Refusal('Not Found', 404);
  // `nosniff` holds the browser to the stored type, so bytes that merely look like HTML aren't
  // shown as a page.
  return c.body(picture.bytes, 200, { 'Content-Type': picture.type, 'X-Content-Type-Options': 'nosniff' });
});
