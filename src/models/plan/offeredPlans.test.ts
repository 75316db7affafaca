import { getPlansWithinContracts } from './offeredPlans';

test('the catalogue lists the plans that contracts sell, in the order of the contracts', () => {
  const contract = (id: number, itemId: number) => ({
    id,
    itemId,
    series: `series ${id}`,
    details: `{"topUp":[${id}]}`,
  });
  const plans = [
    { id: 1, name: 'A', details: '{"isHourly":true}', description: '{"text":"a"}' },
    { id: 2, name: 'B', details: null },
    { id: 3, name: 'sold by nobody' },
  ];
  expect(getPlansWithinContracts({ plans, contracts: [contract(10, 2), contract(11, 1), contract(12, 2)] })).toEqual([
    {
      ...plans[1],
      series: 'series 10',
      details: {},
      description: {},
      contracts: [
        { ...contract(10, 2), details: { topUp: [10] } },
        { ...contract(12, 2), details: { topUp: [12] } },
      ],
    },
    expect.objectContaining({ id: 1, details: { isHourly: true }, description: { text: 'a' } }),
  ]);
  expect(() => getPlansWithinContracts({ plans, contracts: [contract(10, 4)] })).toThrow('plan 4');
});
