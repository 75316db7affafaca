import { createServer } from 'node:net';

const isFree = (port) =>
  new Promise((resolve) => {
    const server = createServer();
    server.once('error', () => resolve(false));
    server.listen(port, '127.0.0.1', () => server.close(() => resolve(true)));
  });

/** The wished port, so that an address stays good from one start to the next, or any free one when it is taken. */
export async function port(wished) {
  if (process.env.PORT) return Number(process.env.PORT);
  return (await isFree(wished)) ? wished : 0;
}
