/*
 * Stands in for the camera with a searchable list of plates, whose buttons hand a rental link to
 * `onCode`, and with a drawn JPEG that is returned as an object address. The list is fetched and
 * put in order once, when the component mounts; typing only filters what is already held. Without
 * `onCode` just the dark background remains, though the machines are fetched all the same.
 */
import { useEffect, useState } from 'react';
import { AppConstants } from '@/constants/app';
import { computeDistance } from '@/utils/geo';
import type { CameraViewProps } from './camera.types';
import { resolveHost } from './hosts';
import { takePosition } from './position';
import { secureStorage } from './secureStorage';

type Machine = { plate: string; latitude: number; longitude: number; isBookedByMe: boolean };

/**
 * Applied after the search, so a plate further down the order can still be reached by typing part
 * of it.
 */
const SHOWN = 40;
const codeOf = (plate: string) => `vovodez://rent?engineLicenseNumber=${plate}`;

/** The machines of the local service: the one that the rider has booked, then the nearest. */
async function machinesNearby(): Promise<Machine[]> {
  const headers = { Authorization: (await secureStorage.getItem(AppConstants.ACCESS_TOKEN)) ?? '' };
  const machines: Machine[] = await (await fetch(resolveHost('../control/machines'), { headers })).json();
  // A position that can't be had costs only the order, not the list: it becomes null here instead
  // of rejecting.
  const here = await takePosition({ timeoutMs: 3_000, maximumAgeMs: 60_000 }).catch(() => null);
  const distanceOf = ({ latitude, longitude, isBookedByMe }: Machine) => {
    // Less than any distance: a booked machine 900 away still comes before one at 0.
    if (isBookedByMe) return -1;
    // Without a position all others tie at 0, and as the sort is stable they keep the service's
    // order.
    return here ? computeDistance(here.coords.latitude, here.coords.longitude, latitude, longitude) : 0;
  };
  // Worked out once for each machine instead of at every comparison. The keys are the objects
  // themselves, which the sort moves but doesn't copy.
  const distances = new Map(machines.map((machine) => [machine, distanceOf(machine)]));
  return machines.sort((a, b) => (distances.get(a) ?? 0) - (distances.get(b) ?? 0));
}

/** In place of a camera's picture: codes to tap, while codes are read. */
export function CameraStandIn({ onCode }: Pick<CameraViewProps, 'onCode'>) {
  const [machines, setMachines] = useState<Machine[]>([]);
  const [wanted, setWanted] = useState('');
  useEffect(() => {
    machinesNearby().then(setMachines, () => {
      // Another service plays no machines: the list stays empty, and numbers can still be typed.
    });
  }, []);

  const found = machines.filter(({ plate }) => plate.toLowerCase().includes(wanted.trim().toLowerCase()));
  return (
    <div style={styles.view}>
      {onCode && (
        <div style={styles.codes}>
          <input
            type="search"
            aria-label="沒有相機：尋找 QR Code"
            placeholder="沒有相機：點選 QR Code"
            value={wanted}
            onChange={({ target }) => setWanted(target.value)}
            style={styles.search}
          />
          {found.slice(0, SHOWN).map(({ plate }) => (
            <button key={plate} type="button" style={styles.code} onClick={() => onCode(codeOf(plate))}>
              {plate}
            </button>
          ))}
        </div>
      )}
    </div>
  );
}

/** A scooter before a wall, roughly. Its time tells one photo from the next. */
export async function drawPhoto() {
  const canvas = document.createElement('canvas');
  canvas.width = 960;
  canvas.height = 1280;
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser draws nothing.');
  context.fillStyle = '#cfe8dc';
  context.fillRect(0, 0, 960, 900);
  context.fillStyle = '#8b8c8c';
  context.fillRect(0, 900, 960, 380);
  context.strokeStyle = '#00513f';
  context.lineWidth = 28;
  // An arc can't end where it began, so each wheel is two half circles: from x 255 across 150 and
  // back gives a centre at 330 with radius 75, just where the frame's line turns. The other
  // wheel's centre is 700, where that line ends.
  context.stroke(new Path2D('M330 360 h140 M400 360 L330 960 H700 M255 960 a75 75 0 1 0 150 0 a75 75 0 1 0 -150 0'));
  context.stroke(new Path2D('M625 960 a75 75 0 1 0 150 0 a75 75 0 1 0 -150 0'));
  context.fillStyle = '#00513f';
  context.font = '48px sans-serif';
  context.fillText(new Date().toLocaleTimeString(), 60, 1220);
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.7));
  if (!blob) throw new Error('The browser draws nothing.');
  return URL.createObjectURL(blob);
}

/** The part of the picture that scanners leave in sight. */
const IN_SIGHT = 'min(100vh - 335px, 90vw)';

/**
 * The codes must lie within the part in sight. In a window 400 wide and 800 high that is min(465,
 * 360) = 360 pixels, so their centre is 215 + 180 = 395 from the top, and they take about 238 by
 * 223.
 */
const styles = {
  view: { position: 'absolute', inset: 0, background: '#474341' },
  codes: {
    position: 'absolute',
    left: '50%',
    top: `calc(215px + ${IN_SIGHT} / 2)`,
    transform: 'translate(-50%, -50%)',
    width: `calc(${IN_SIGHT} * 0.66)`,
    height: `calc(${IN_SIGHT} * 0.62)`,
    overflowY: 'auto',
    display: 'grid',
    gridTemplateColumns: '1fr 1fr',
    alignContent: 'start',
    gap: 6,
  },
  search: { gridColumn: '1 / -1', position: 'sticky', top: 0, height: 36, minWidth: 0, fontSize: 13, padding: '0 8px' },
  code: { height: 40, border: 0, borderRadius: 8, background: '#fff', color: '#00513f', fontSize: 14 },
} as const;
