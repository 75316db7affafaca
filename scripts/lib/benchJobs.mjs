import { frames, openMap, pan, SLOWED, told } from './benchMap.mjs';

/** Panning over the jobs around the rider, all of their pages shown. */
export async function benchJobs(browser, address) {
  const jobs = await openMap(browser, address, {
    rider: 'verified',
    screen: 'JOBS_SCREEN',
    ready: '[data-testid="modal_INTRODUCE_JOBS_confirm"]',
  });
  await jobs.page.getByRole('button', { name: '立即探索' }).click();
  await pan(jobs);
  const count = await jobs.page.getByText(/^\d+ 筆$/).textContent();
  console.log(`map of ${count.replace(' 筆', '')} jobs, slowed ${SLOWED} times: ${told(await frames(jobs))}`);
  await jobs.close();
}
