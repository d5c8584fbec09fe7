import {useEffect, useState} from 'react';
import {device} from '../../platform/device';
import {settings} from '../../platform/settings';

/** Shows on a map the way from here to a place: an address, or latitude and longitude. */
export function MapsDirectionsLink({destination}: {readonly destination: string}) {
  const [origin, setOrigin] = useState('');
  useEffect(() => {
    void device.position().then(here => here && setOrigin(`${here.latitude},${here.longitude}`));
  }, []);
  const query = `api=1&origin=${encodeURIComponent(origin)}&destination=${encodeURIComponent(destination)}`;
  return (
    <a
      className="button"
      href={`${settings.MAPS_SITE_URL}/maps/dir/?${query}`}
      target="_blank"
      rel="noreferrer noopener"
      aria-label="Google Map"
      data-testid="GoogleMap"
    >
      <img src="/assets/images/google-maps-icon.svg" alt="location" width="55" height="55" />
    </a>
  );
}
