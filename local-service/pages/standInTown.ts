import { HOME, NORTH_LAKE } from '../city/stations';

/** In degrees, some 10 km: farther than a town reaches. */
const NEAR = 0.1;

const SCRIPT = `<script>
  {
    const towns = ${JSON.stringify([HOME.centre, NORTH_LAKE.centre])};
    const isNear = ({ latitude, longitude }) =>
      towns.some((town) => Math.hypot(latitude - town.latitude, longitude - town.longitude) < ${NEAR});
    const inTown = ({ coords, timestamp }) => ({
      coords: isNear(coords) ? coords : { ...towns[0], accuracy: coords.accuracy },
      timestamp,
    });
    const { geolocation } = navigator;
    for (const name of ['getCurrentPosition', 'watchPosition']) {
      const ask = geolocation[name].bind(geolocation);
      geolocation[name] = (take, ...others) => ask((position) => take(inTown(position)), ...others);
    }
  }
</script>`;

/** For the app's page: whoever is far from the made-up towns stands in the middle of the first, not on an empty map. */
export const standInTown = async (page: Response) =>
  new Response((await page.text()).replace('</head>', `${SCRIPT}</head>`), page);
