/** Riders are in Taiwan, whoever runs the tests. */
module.exports = () => {
  process.env.TZ = 'Asia/Taipei';
};
