import { EnvConfig } from '@/constants/environment';
import { type AnalyticsClient, createAnalytics } from '@/platform/analytics';
import { captureMessageToSentry } from '@/utils/crashReport';
import { parseJsonText } from '@/utils/jsonText';
import { redact } from '@/utils/redact';
import { type BusinessEvent, type Navigation, navigateEventDictionary, pressEventDictionary } from './businessEvents';
import type { UserProperties, UserPropertyKey, UserPropertyValue } from './userProperties';

type Entry = { accountId?: number | null; data: { type: string; event?: string; payload?: object | null } };

/** One project each. What leaves for them carries no addresses, numbers, tokens or codes. */
class AmplitudeTrackService {
  protected readonly client: AnalyticsClient;

  constructor(token: string | undefined, name: string) {
    this.client = createAnalytics(token, name);
  }

  /** Whose events and properties follow. */
  setAccount(accountId: number | null | undefined) {
    this.client.setUserId(accountId ? String(accountId) : 'GUEST');
  }

  track({ accountId }: Entry) {
    this.setAccount(accountId);
  }
}

/** Every action as it was recorded. */
export class AmplitudeTrackUserLogService extends AmplitudeTrackService {
  constructor() {
    super(EnvConfig.AMPLITUDE_RAVO_LOG_TOKEN, 'user-log');
  }

  track(entry: Entry) {
    super.track(entry);
    this.client.track(entry.data.type, redact(entry.data));
  }
}

/** What the business wants to know, in its own words, and what it knows of a rider. */
export class AmplitudeTrackCustomEventService extends AmplitudeTrackService {
  private properties: UserProperties = {};
  private accountId: number | null = null;

  constructor() {
    super(EnvConfig.AMPLITUDE_TOKEN, 'business-events');
  }

  /** A rider's properties are never sent as the next one's. Those of the phone hold for whoever is signed in. */
  setAccount(accountId: number | null | undefined) {
    const next = accountId || null;
    if (next !== this.accountId) {
      const { pushPermission, storeVersion, bundleVersion } = this.properties;
      this.properties = { pushPermission, storeVersion, bundleVersion };
    }
    this.accountId = next;
    super.setAccount(next);
  }

  track(entry: Entry) {
    super.track(entry);
    const answer = this.getEventData(entry);
    for (const event of answer ? [answer].flat() : []) this.client.track(event.event, redact(event));
  }

  /** Sends all that is known, with this. */
  identify(key: UserPropertyKey, value: UserPropertyValue) {
    this.properties = { ...this.properties, [key]: value };
    this.client.identify(this.properties);
  }

  unset(key: UserPropertyKey) {
    this.identify(key, '-');
  }

  private getEventData({ data }: Entry) {
    const event = parseJsonText<Record<string, unknown>>(data.event, {});
    if (data.type === 'AppStart') return { event: 'session_start' };
    if (data.type === 'Navigate') return navigateEventDictionary(event as Navigation);
    if (data.type === 'Press') return this.getPressEventAndProperty(String(event.buttonId), data.payload);
    return null;
  }

  private getPressEventAndProperty(buttonId: string, payload?: object | null): BusinessEvent | BusinessEvent[] | null {
    try {
      return pressEventDictionary(buttonId, payload);
    } catch (error) {
      captureMessageToSentry('Amplitude parsed button event unhandled error', (scope) => {
        scope.setContext('buttonId', { value: buttonId });
        scope.setContext('errorMessage', { value: error instanceof Error ? error.message : '' });
      });
      return { event: 'Press', buttonId };
    }
  }
}

/** The service is made when it is first asked for, and there is one. */
function initAmplitudeTrackService<Service>(Type: new () => Service) {
  let service: Service | undefined;
  return () => {
    service ??= new Type();
    return service;
  };
}

export const initialAmplitudeTrackUserLogService = initAmplitudeTrackService(AmplitudeTrackUserLogService);
export const initialAmplitudeTrackCustomEventService = initAmplitudeTrackService(AmplitudeTrackCustomEventService);
