/** The app's vector animations, written out in the format that their player reads. `npm run pictures` makes the files. */

const rgb = (hex) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255).concat(1);
/**
 * A value that stays as it is, in the same wrapping that `moving` gives to key frames. The options
 * of `layer` expect values wrapped by one of the two, while the shape helpers below take plain
 * values and wrap them themselves.
 */
const still = (k) => ({ a: 0, k });
/** Key frames [frame, value], with soft starts and ends. */
const moving = (...keys) => ({
  a: 1,
  k: keys.map(([t, value], index) => ({
    t,
    s: [value].flat(),
    ...(index < keys.length - 1 && { i: { x: [0.3], y: [1] }, o: { x: [0.6], y: [0] } }),
  })),
});

/**
 * Colours are fractions from 0 to 1 with an alpha of 1 at the end, so '#00513F' becomes about [0,
 * 0.318, 0.247, 1]. Opacity counts to 100 instead.
 */
const fill = (hex, opacity = 100) => ({ ty: 'fl', c: still(rgb(hex)), o: still(opacity), r: 1 });
const stroke = (hex, width) => ({ ty: 'st', c: still(rgb(hex)), o: still(100), w: still(width), lc: 2, lj: 2 });
/**
 * x and y are the middle of the box, not its corner: the ground at 201, 201 with a size of 402
 * fills its whole canvas.
 */
const box = (x, y, width, height, radius = 0) => ({
  ty: 'rc',
  d: 1,
  p: still([x, y]),
  s: still([width, height]),
  r: still(radius),
});
const oval = (x, y, width, height) => ({ ty: 'el', d: 1, p: still([x, y]), s: still([width, height]) });
/**
 * The handles of each point are zero, which makes the sides straight. The format wants one pair
 * for each point, so all three lists must stay equally long.
 */
const line = (points, closed = false) => ({
  ty: 'sh',
  ks: still({ c: closed, v: points, i: points.map(() => [0, 0]), o: points.map(() => [0, 0]) }),
});
/**
 * A transform that changes nothing. All groups share this one object, so changing it would move
 * every one of them.
 */
const place = { ty: 'tr', p: still([0, 0]), a: still([0, 0]), s: still([100, 100]), r: still(0), o: still(100) };
/**
 * A group's transform comes last in its list. Fills and strokes paint the shapes given before them
 * in the same group, so they belong after those shapes.
 */
const group = (...items) => ({ ty: 'gr', it: [...items, place] });

/**
 * The anchor is the layer's own origin, so shapes are drawn around 0, 0 and `turn` and `size` work
 * about that point. `at` then puts the point on the canvas.
 */
const layer = (
  name,
  shapes,
  { at = still([0, 0]), turn = still(0), size = still([100, 100]), opacity = still(100) } = {},
) => ({
  ty: 4,
  nm: name,
  ks: { p: at, a: still([0, 0]), s: size, r: turn, o: opacity },
  shapes,
});

/** Layers are given from the front to the back. */
function animation(name, width, height, lastFrame, layers) {
  // Every layer lasts for the whole animation. The layer's own fields are spread last and would
  // win over these defaults.
  const whole = layers.map((one, index) => ({
    ddd: 0,
    ind: index + 1,
    sr: 1,
    ip: 0,
    op: lastFrame,
    st: 0,
    bm: 0,
    ...one,
  }));
  // At 30 frames a second, 21 frames last 0.7 seconds and 30 frames one second.
  return { v: '5.6.0', fr: 30, ip: 0, op: lastFrame, w: width, h: height, nm: name, ddd: 0, assets: [], layers: whole };
}

/**
 * The line starts at its lower end, so trimming its end from 0 to 100 makes the ray shoot outwards
 * from frame 15 to 21, just while the hand straightens up.
 */
const ray = (x, y, turn) =>
  layer(
    'ray',
    [
      group(
        line([
          [0, 16],
          [0, -16],
        ]),
        stroke('#69D7A5', 5),
      ),
      { ty: 'tm', s: still(0), e: moving([15, 0], [21, 100]), o: still(0), m: 1 },
    ],
    { at: still([x, y]), turn: still(turn) },
  );

/**
 * The cuff comes first and so lies over the fingers. The thumb's stroke has the colour of its fill
 * and only makes the outline 8 units fuller all around.
 */
const thumb = [
  group(box(112, 60, 104, 112, 12), fill('#00513F')),
  group(
    box(-2, 12, 96, 30, 15),
    box(-2, 44, 92, 30, 15),
    box(0, 76, 84, 30, 15),
    box(4, 106, 70, 28, 14),
    fill('#007A60'),
  ),
  group(
    line(
      [
        [-10, 10],
        [14, -26],
        [10, -66],
        [30, -70],
        [42, -34],
        [34, 4],
        [62, 14],
        [62, 114],
        [20, 114],
      ],
      true,
    ),
    stroke('#007A60', 16),
    fill('#007A60'),
  ),
];

/**
 * The shapes overlap under one fill, so they read as a single cloud.
 */
const cloud = [
  group(oval(-16, 4, 34, 30), oval(4, -6, 44, 42), oval(22, 6, 30, 26), box(3, 12, 62, 14, 7), fill('#C3EFDB')),
];
const egg = [
  group(oval(-8, -8, 12, 12), oval(10, 6, 14, 14), oval(-8, 18, 9, 9), fill('#69D7A5')),
  group(oval(0, 0, 52, 66), fill('#C3EFDB')),
];

/**
 * The hand starts at 507.5, out of sight to the right of a canvas 402 wide. In the uploading
 * animation, arrow and egg end in the position they began with, so it can repeat without a jump.
 */
export const animations = {
  thumbsUpAnimation: animation('thumbs up', 402, 402, 21, [
    ray(146.2, 57.3, -45),
    ray(201, 36, 0),
    ray(255.8, 57.3, 45),
    layer('hand', thumb, { at: moving([0, [507.5, 201]], [21, [266.5, 201]]), turn: moving([15, 15], [21, 0]) }),
    layer('ground', [group(box(201, 201, 402, 402), fill('#FFFFFF'))]),
  ]),
  uploadingAnimation: animation('uploading', 100, 150, 30, [
    layer(
      'arrow',
      [
        group(
          line([
            [0, 12],
            [0, -12],
          ]),
          line([
            [-9, -4],
            [0, -13],
            [9, -4],
          ]),
          stroke('#00513F', 5),
        ),
      ],
      {
        at: moving([0, [50, 48]], [15, [50, 36]], [30, [50, 48]]),
      },
    ),
    layer('cloud', cloud, { at: still([48, 40]) }),
    layer('egg', egg, { at: still([50, 108]), turn: moving([0, -7], [15, 7], [30, -7]) }),
  ]),
  uploadFailedAnimation: animation('upload failed', 100, 150, 30, [
    layer(
      'cross',
      [
        group(
          line([
            [-9, -9],
            [9, 9],
          ]),
          line([
            [9, -9],
            [-9, 9],
          ]),
          stroke('#EF8041', 6),
        ),
      ],
      {
        at: still([50, 42]),
        size: moving([0, [0, 0]], [12, [120, 120]], [18, [100, 100]]),
      },
    ),
    layer('cloud', cloud, { at: still([48, 40]) }),
    layer(
      'crack',
      [
        group(
          line([
            [-24, -4],
            [-12, -12],
            [0, 0],
            [12, -12],
            [24, -4],
          ]),
          stroke('#00513F', 4),
        ),
        { ty: 'tm', s: still(0), e: moving([10, 0], [22, 100]), o: still(0), m: 1 },
      ],
      {
        at: still([50, 108]),
      },
    ),
    layer('egg', egg, { at: still([50, 108]), turn: moving([0, 0], [5, -8], [10, 8], [15, 0]) }),
  ]),
};
