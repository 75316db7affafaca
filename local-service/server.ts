import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { getRequestListener } from '@hono/node-server';
import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { type AppFiles, builtFiles, bundlerFiles, noFiles } from './appFiles';
import { stir, tick } from './city/motion';
import { STATION_COUNT } from './city/stations';
import { Refusal, type ServiceEnv, subject } from './context';
import { control } from './control';
import { failOnDemand } from './faults';
import { isForeign } from './ownNetwork';
import { deskPages } from './pages/help';
import { signInAs } from './pages/signInAs';
import { standInTown } from './pages/standInTown';
import { startPage } from './pages/start';
import { web } from './pages/web';
import { logRequest } from './requestLog';
import { account } from './subjects/account';
import { checkout } from './subjects/checkout';
import { cache, city, pictures } from './subjects/city';
import { desk, reports } from './subjects/help';
import { history } from './subjects/history';
import { jobRecords, jobs, jobsAuth } from './subjects/jobs';
import { news } from './subjects/news';
import { passport } from './subjects/passport';
import { plans } from './subjects/plans';
import { rewards } from './subjects/rewards';
import { rides } from './subjects/rides';
import { session } from './subjects/session';
import { riderOfToken } from './tokens';
import { refuse, socketUpgrades } from './upgrades';
import { UPLOAD_LIMIT } from './uploads';
import { type CitySize, Worlds } from './world';

export type LocalServiceOptions = {
  /** 0 takes a free one. */
  port?: number;
  /** Whoever reaches the service can open any rider, so others on the network only do when asked for. */
  host?: string;
  /** Folder of the browser build. */
  build?: string;
  /** Address of the bundler, in place of a build. */
  dev?: string;
  /** Changes of machines in a second, beside the few that every city has. */
  changes?: number;
} & Partial<CitySize>;

/** What lies below `api/`, by subject. */
const API = [session, account, city, rides, checkout, history, plans, rewards, passport, news, reports, jobRecords];

const SECOND_MS = 1000;
/** Changes don't all come at once. */
const STIRS = 20;
const WORLD_NAME = /^[\w.-]{1,80}$/;

/** Everything that belongs to one world, its name already left off the path. */
function worldRoutes(worlds: Worlds, files: AppFiles) {
  const routes = subject();
  routes.use(async (c, next) => {
    const name = c.req.param('world') ?? '';
    if (!WORLD_NAME.test(name)) throw new Refusal('A world has a name of letters, digits, "-", "_" and ".".', 404);
    const world = worlds.open(name);
    c.set('world', world);
    c.set('rider', riderOfToken(world, c.req.header('Authorization') ?? c.req.query('access_token')));
    await next();
  });
  routes.get('/app', async (c) => {
    const url = new URL(c.req.url);
    // The app takes its hosts relative to its page, so the page has to lie in its folder.
    return url.pathname.endsWith('/') ? standInTown(await files.page()) : c.redirect(`${url.pathname}/${url.search}`);
  });
  routes.route('/as', signInAs);
  routes.route('/control', control);
  routes.route('/pictures', pictures);
  routes.route('/', startPage);

  const backEnds = subject();
  backEnds.use(logRequest, failOnDemand, bodyLimit({ maxSize: UPLOAD_LIMIT }));
  for (const part of API) backEnds.route('/api', part);
  backEnds.route('/cache', cache);
  backEnds.route('/web', web);
  backEnds.route('/desk', desk).route('/desk', deskPages);
  backEnds.route('/jobs-auth', jobsAuth).route('/jobs', jobs);
  return routes.route('/', backEnds);
}

function service(worlds: Worlds, files: AppFiles) {
  const app = new Hono<ServiceEnv>({ strict: false });
  app.onError((error, c) => {
    if (error instanceof Refusal) return c.json({ statusCode: error.status, message: error.code }, error.status);
    console.error(error);
    return c.json({ statusCode: 500, message: 'Internal server error' }, 500);
  });
  app.notFound((c) => c.json({ statusCode: 404, message: `Cannot ${c.req.method} ${c.req.path}` }, 404));
  // Apps in a browser ask for the root's head to find out whether they are online.
  app.get('/', (c) => (c.req.raw.method === 'HEAD' ? c.body(null) : c.redirect('/w/main/')));
  app.get('/favicon.ico', (c) => c.body(null, 204));
  app.route('/w/:world', worldRoutes(worlds, files));
  // What a world doesn't know is no file of the app either.
  app.all('/w/*', (c) => c.notFound());
  app.get('*', (c) => files.file(c.req.path, new URL(c.req.url).search, c.req.raw.headers));
  return app;
}

const listen = (server: Server, port: number, host: string) =>
  new Promise<number>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, () => resolve((server.address() as AddressInfo).port));
  });

/** Plays every back end of the app, and serves the app itself, until it is closed. */
export async function startLocalService({
  port = 0,
  host = '127.0.0.1',
  build,
  dev,
  machines = 400,
  stations = STATION_COUNT,
  changes = 0,
}: LocalServiceOptions = {}) {
  const worlds = new Worlds({ machines, stations });
  const files = dev ? bundlerFiles(dev) : build ? builtFiles(build) : noFiles;
  const answer = getRequestListener(service(worlds, files).fetch);
  const server = createServer((incoming, reply) => {
    if (isForeign(incoming, host)) reply.writeHead(403).end('This service answers its own pages only.');
    else answer(incoming, reply);
  });
  const sockets = socketUpgrades(worlds, dev);
  server.on('upgrade', (incoming, socket, head) => {
    if (isForeign(incoming, host)) refuse(socket, '403 Forbidden');
    else sockets.upgrade(incoming, socket, head);
  });
  const opened = await listen(server, port, host);

  const clock = setInterval(() => {
    for (const world of worlds.watched()) if (!world.isPaused) tick(world);
    worlds.forgetOld();
  }, SECOND_MS);
  const stirring = changes
    ? setInterval(() => {
        for (const world of worlds.watched()) if (!world.isPaused) stir(world, changes / STIRS);
      }, SECOND_MS / STIRS)
    : undefined;

  const close = () => {
    clearInterval(clock);
    clearInterval(stirring);
    sockets.close();
    server.closeAllConnections();
    return new Promise<void>((resolve) => server.close(() => resolve()));
  };
  const name = ['127.0.0.1', '0.0.0.0'].includes(host) ? 'localhost' : host;
  return { address: `http://${name}:${opened}/`, port: opened, close };
}
