import type { MapStyleRule } from '@/platform/map.types';

/** A quiet ground, on which markers and areas stand out. */
export const MAP_STYLE: MapStyleRule[] = [
  { elementType: 'geometry.fill', stylers: [{ color: '#f2f3ee' }] },
  { elementType: 'labels.icon', stylers: [{ visibility: 'off' }] },
  { elementType: 'labels.text.fill', stylers: [{ color: '#9f9f9f' }] },
  { elementType: 'labels.text.stroke', stylers: [{ visibility: 'off' }] },
  { featureType: 'landscape', elementType: 'geometry.fill', stylers: [{ color: '#f7f9ed' }] },
  { featureType: 'landscape', elementType: 'geometry.stroke', stylers: [{ visibility: 'off' }] },
  { featureType: 'poi.park', elementType: 'geometry.fill', stylers: [{ color: '#cff2ec' }] },
  { featureType: 'road', elementType: 'geometry.fill', stylers: [{ color: '#ffffff' }] },
  { featureType: 'road', elementType: 'geometry.stroke', stylers: [{ visibility: 'off' }, { weight: 4.5 }] },
  { featureType: 'road.highway', stylers: [{ visibility: 'off' }] },
  { featureType: 'water', elementType: 'geometry.fill', stylers: [{ color: '#d1e3e4' }] },
];
