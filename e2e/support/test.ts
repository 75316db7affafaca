import { test as base, type Page } from '@playwright/test';

type Fault = { path: string; method?: string; kind: string; [detail: string]: unknown };

/** A link that opens a screen of the app. */
export const linkTo = (screen: string, params?: object) =>
  `vovodez://redirection?param=${encodeURIComponent(JSON.stringify({ screen, params }))}`;

/** The map of a signed-in rider, known by its menu. */
export const dashboard = (page: Page) => page.getByRole('button', { name: '選單' });

/** A world of the local service that only this test uses. */
export class World {
  constructor(
    readonly address: string,
    private readonly page: Page,
  ) {}

  /** Opens the app, signed in as one of the seeded riders or as a visitor, optionally by a link. */
  async open(rider?: string, { link }: { link?: string } = {}) {
    const query = link ? `?link=${encodeURIComponent(link)}` : '';
    await this.page.goto(`${this.address}${rider ? `as/${rider}` : 'app/'}${query}`);
  }

  /** Opens a link while the app runs. */
  follow(link: string) {
    return this.page.evaluate((message) => window.postMessage(message), { link });
  }

  /** A call of the service's control desk; local-service/README.md lists them. */
  async control(call: string, data?: unknown, method = data === undefined ? 'GET' : 'POST') {
    const response = await this.page.request.fetch(`${this.address}control/${call}`, { method, data });
    if (!response.ok()) throw new Error(`control/${call} answered ${response.status()}: ${await response.text()}`);
    return response.json();
  }

  /** What one of the back ends answers anybody. */
  async read(path: string) {
    return (await this.page.request.get(`${this.address}${path}`)).json();
  }

  /** Makes the service misbehave until the fault is lifted or used up. */
  fault(fault: Fault) {
    return this.control('faults', fault);
  }

  liftFaults() {
    return this.control('faults', undefined, 'DELETE');
  }
}

type Options = {
  /** Whether the map's announcements come up by themselves. */
  showsAnnouncements: boolean;
};

export const test = base.extend<{ world: World } & Options>({
  showsAnnouncements: [false, { option: true }],
  world: async ({ page, showsAnnouncements }, use, info) => {
    const { keepAnnouncementsAway } = await import('../../scripts/lib/announcements.mjs');
    if (!showsAnnouncements) await keepAnnouncementsAway(page.context());
    const name = `${info.testId}-${info.retry}`;
    const world = new World(`${process.env.RIDER_SERVICE}w/${name}/`, page);
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(String(error.stack ?? error)));
    await use(world);
    if (info.status !== info.expectedStatus) {
      const log = await world.control('log').catch(String);
      await info.attach('service-log.json', { body: JSON.stringify(log, null, 2), contentType: 'application/json' });
      if (errors.length) await info.attach('page-errors.txt', { body: errors.join('\n\n') });
    }
  },
});

export { expect } from '@playwright/test';
