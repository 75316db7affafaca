/*
 * Checks over several seeds that the station nearest to the centre is a scooter station.
 */
import { seededRandom } from '../random';
import { buildStations, CENTRE, nearestStation } from './stations';

test('wherever a city puts its stations, the nearest one to its riders has a rate', () => {
  for (const name of ['main', 'a', 'b', 'c', 'd', 'e', 'f', 'g']) {
    const { scooters, vehicles } = buildStations(75, seededRandom(name));
    // Vehicles go first because `nearestStation` keeps the earlier of two equals, so a tie would
    // fail.
    expect(scooters).toContain(nearestStation([...vehicles, ...scooters], CENTRE));
  }
});
