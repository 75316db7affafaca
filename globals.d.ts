/**
 * Types imported pictures and films as numbers, and lets stylesheets be imported.
 */
declare module '*.css';
declare module '*.png' {
  const picture: number;
  export default picture;
}
declare module '*.mp4' {
  const film: number;
  export default film;
}
