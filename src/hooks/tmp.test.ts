/** @jest-environment node */
import { startLocalService } from '../../local-service/server';

// Starts the local service and prints this environment's web classes and the service's reply about
// its riders; it passes unless something throws.
test('x', async () => {
  const service = await startLocalService();
  console.log(
    String(fetch).slice(0, 300),
    typeof FormData,
    typeof Request,
    typeof Blob,
    String(FormData).slice(0, 100),
  );
  const r = await fetch(`${service.address}w/a/control/riders`);
  console.log(r.status, (await r.text()).slice(0, 200));
  await service.close();
});
