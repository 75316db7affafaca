/*
 * Checks how routeOfLink splits a link into a landing and its parameters, and which links it turns
 * down.
 */
import { ScreenNames as S } from '@/constants/screenNames';
import { routeOfLink } from './deepLinks';

/**
 * Holds characters that mean something in a query, so it comes through whole only when encoded.
 */
const param = '{"screen":"ABOUT_SCREEN","params":{"note":"a?b&c#d +"}}';

// toString is a property every object inherits; only own keys of the landing table may match.
test.each([
  ['vovodez://contracts', { name: S.CONTRACT_REDIRECTION_SCREEN, params: {} }],
  ['vovodez://contracts/', { name: S.CONTRACT_REDIRECTION_SCREEN, params: {} }],
  [
    'vovodez://bind_card_result?rec_trade_id=x&status=0#top',
    { name: S.BIND_CARD_RESULT_REDIRECTION_SCREEN, params: { rec_trade_id: 'x', status: '0' } },
  ],
  [`vovodez://redirection?param=${encodeURIComponent(param)}`, { name: S.REDIRECTION_SCREEN, params: { param } }],
  ['vovodez://redirection?param=why?', { name: S.REDIRECTION_SCREEN, params: { param: 'why?' } }],
  ['vovodez://toString', null],
  ['vovodez://dashboard', null],
  ['https://contracts', null],
  [null, null],
])('%s', (link, route) => {
  expect(routeOfLink(link)).toEqual(route);
});
