import { prepareZXingModule } from 'barcode-detector/ponyfill';
import program from 'zxing-wasm/reader/zxing_reader.wasm';

/** The bundler makes a record of it, whatever the library's types say. */
const address = program as string | { uri: string } as { uri?: string };

/** The browser's reader of QR codes comes with the app. Left to itself, its library fetches it from a stranger's host. */
prepareZXingModule({
  overrides: {
    locateFile: (path: string, folder: string) => (path.endsWith('.wasm') ? (address.uri ?? program) : folder + path),
  },
});
