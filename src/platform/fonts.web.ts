/** In slices beside the page, of which the browser takes what it shows. */
export function loadFonts() {
  const sheet = document.createElement('link');
  sheet.rel = 'stylesheet';
  sheet.href = '/fonts/index.css';
  document.head.append(sheet);
}
