/*
 * Projects each station to a pixel on its own and expects the tile that holds it to draw a path
 * through that point, in a small and a large city.
 */
import { createWorld } from '../world';
import { tile } from './tiles';

test('streets pass all stations, in cities of any size', () => {
  const ZOOM = 16;
  for (const stations of [75, 400]) {
    const world = createWorld('streets', { machines: 400, stations });
    const missed = [...world.scooterStations, ...world.vehicleStations].filter(({ latitude, longitude }) => {
      const x = (longitude / 360 + 0.5) * 2 ** ZOOM;
      const sine = Math.sin((latitude * Math.PI) / 180);
      const y = (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * 2 ** ZOOM;
      // The fraction within the tile times 256, with one decimal as `tile` writes it: 5.5 gives
      // 128.0.
      const [left, top] = [x, y].map((place) => ((place % 1) * 256).toFixed(1));
      return !tile(world, ZOOM, Math.floor(x), Math.floor(y)).includes(`${left},${top}`);
    });
    expect(missed).toEqual([]);
  }
});
