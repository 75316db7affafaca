/*
 * Describes the requests for vehicles, stations, contracts, purchases and location data as a
 * record of ready functions. Each entry names the type of its reply and, where it takes arguments,
 * their tuple; get and post turn that, with a path and perhaps a body, into the function that
 * callers use. Contracts, ride plans and announcements go through a cache on top, and
 * renewCatalogue works on the very caches that serve the first two, so a payment and the screens
 * share one source of prices.
 */
import type { ErrorReply } from '@/models/records/account';
import type { AnnouncementRecord } from '@/models/records/announcement';
import type {
  CanPurchaseReply,
  ContractRecord,
  EstimateContractReply,
  EstimateTopUpReply,
  LiquidatedDamagesReply,
  PurchaseByLinePayReply,
  PurchaseContractReply,
  PurchaseOptions,
  TerminationOptions,
  TerminationReply,
  TopUpByLinePayReply,
  TopUpReply,
} from '@/models/records/contract';
import type { EFenceRecord, ScooterMetaRecord } from '@/models/records/eFence';
import type {
  MachineCommand,
  RentReply,
  RentRequest,
  ReturnReply,
  ReturnRequest,
  VehicleRecord,
  VehicleStatusRecord,
} from '@/models/records/machine';
import type { OptionRecord } from '@/models/records/option';
import type { CheckoutReply, CheckoutRequest, TransactionLogRecord } from '@/models/records/payment';
import type { RidePlanRecord } from '@/models/records/plan';
import type { RentalImageReply, RentalLogRecord, RentalPhotoReply } from '@/models/records/rentalLog';
import type { RideBill } from '@/models/records/rideBill';
import type { LocationMetaRecord, LocationRecord, StationRecord } from '@/models/records/station';
import { apiInstances } from './clients';
import { asGiven, at, get, noCache, post } from './endpoint';
import { ApiQueryCacheProxy } from './timedCache';

/** Lists that change a few times a year, asked for by many screens. */
const REUSE = { cacheTime: 600_000, isUsable: ({ data }: { data: unknown }) => Array.isArray(data) };
/**
 * Returns the proxy and not a function, so that a list can offer both its cached query and its
 * renewal. An answer counts as usable for the 600,000 ms, ten minutes, only if its data is an
 * array: a refusal that arrives as a record, such as { success: false }, does not pass for a list.
 */
const reused = <Result extends { data: unknown }>(call: () => Promise<Result>) => new ApiQueryCacheProxy(call, REUSE);

/**
 * Kept under a name, unlike the announcements, because getContracts and renewCatalogue must use
 * the same proxy. It has to stand above nestApi, which reads cachedApiQuery from it while the
 * module loads.
 */
const contracts = reused(get<ContractRecord[]>('/contracts'));
/**
 * Shared in the same way. In the pair that renewCatalogue returns, contracts come first and ride
 * plans second, and whoever takes it apart relies on that order.
 */
const ridePlans = reused(get<RidePlanRecord[]>('/ride-plans'));

/** For whoever is about to pay: prices count as the service has them now. */
export const renewCatalogue = () => [contracts.renew(), ridePlans.renew()] as const;

/** The options of a purchase are its last argument, an empty record when there are none. */
const options = <Args extends unknown[]>(index: number) => ({ body: (...args: Args) => args[index] ?? {} });

/**
 * Path and body functions receive the same arguments, and the number given to options is a
 * position among them, counted from 0: 1 after a single id, 2 after a contract and its minutes.
 * purchaseContract(12) therefore posts to a path ending in 12 with the body {}, since argument 1
 * is missing. The compiler does not tie that number to the tuple, so an argument added before the
 * options means raising it by hand.
 */
export const nestApi = {
  // E-motorbikes, stations, photos and logs
  getAllVehicleStatus: get<VehicleStatusRecord[]>('/vehicle-statuses'),
  getAllVehicleInfo: get<VehicleRecord[]>('vehicles-infos'),
  updateVehicleStatus: post<unknown, [MachineCommand]>('/vehicle-statuses/update-status', asGiven),
  rentVehicle: post<RentReply, [RentRequest]>('/vehicles-infos/new-rent', asGiven),
  returnVehicle: post<ReturnReply, [ReturnRequest]>('vehicles-infos/return', asGiven),
  getVehicleBill: get<RideBill>('/vehicles-infos/bill'),
  checkoutVehicle: post<CheckoutReply, [CheckoutRequest]>('/vehicles-infos/checkout', asGiven),
  getAllStationsInfo: get<StationRecord[]>('/rental-stations/cache/info', { client: apiInstances.cacheNestInstance }),
  uploadAccountRentalImage: post<RentalImageReply, [file: FormData, type: string, when: string]>(
    (_, type, when) => at`/account-rental-images/upload/?type=${type}&when=${when}`,
    { headers: { 'content-type': 'multipart/form-data' }, body: (file) => file },
  ),
  getRentalPhoto: post<RentalPhotoReply, [type: string, rentalId: number]>(
    (type, rentalId) => at`account-rental-images/find-by-rental-id?type=${type}&rentalId=${rentalId}`,
  ),
  getAccountRentalLogs: get<RentalLogRecord[]>('/rental-logs/get-rental-logs-by-account', noCache),
  getAccountLastRentalLogs: get<RentalLogRecord[]>('/rental-logs/get-last-rental-log-by-account', noCache),
  getAccountTransactionLogs: get<TransactionLogRecord[]>('/transaction-logs/get-transaction-logs-by-account'),
  getAnnouncements: reused(get<AnnouncementRecord[]>('/announcements')).cachedApiQuery,

  // Contracts, plans and purchases
  getContracts: contracts.cachedApiQuery,
  getRidePlans: ridePlans.cachedApiQuery,
  canPurchaseContract: get<CanPurchaseReply, [contractId: number]>((id) => at`/contracts/can-purchase/${id}`),
  getEstimatePurchaseContract: post<EstimateContractReply, [contractId: number, options?: PurchaseOptions]>(
    (id) => at`/contracts/estimate-purchase/${id}`,
    options(1),
  ),
  purchaseContract: post<PurchaseContractReply, [contractId: number, options?: PurchaseOptions]>(
    (id) => at`/contracts/purchase-with-creditcard/${id}`,
    options(1),
  ),
  purchaseContractByLinePay: post<PurchaseByLinePayReply, [contractId: number, options?: PurchaseOptions]>(
    (id) => at`/contracts/purchase-with-line-pay/${id}`,
    options(1),
  ),
  getEstimatePurchaseContractTopUpMinutes: post<
    EstimateTopUpReply,
    [userContractId: number, topUpMinutesId: number, options?: PurchaseOptions]
  >((id, minutesId) => at`/user-contracts/estimate-top-up/${id}/${minutesId}`, options(2)),
  purchaseContractTopUpMinutes: post<
    TopUpReply,
    [userContractId: number, topUpMinutesId: number, options?: PurchaseOptions]
  >((id, minutesId) => at`/user-contracts/top-up-with-creditcard/${id}/${minutesId}`, options(2)),
  purchaseContractTopUpMinutesByLinePay: post<
    TopUpByLinePayReply,
    [userContractId: number, topUpMinutesId: number, options?: PurchaseOptions]
  >((id, minutesId) => at`/user-contracts/top-up-with-line-pay/${id}/${minutesId}`, options(2)),
  terminationUserContract: post<TerminationReply, [userContractId: number, options?: TerminationOptions]>(
    (id) => at`/user-contracts/terminate/${id}`,
    options(1),
  ),
  postTerminationContractSurvey: post<unknown, [id: number | null, survey: unknown]>('/user-contracts/survey', {
    // The survey stays under a key of its own, so none of its fields can clash with the id, which
    // may be null.
    body: (id, survey) => ({ id, survey }),
  }),
  getUserContractLiquidatedDamages: get<LiquidatedDamagesReply, [userContractId: number]>(
    (id) => at`/user-contracts/breach/${id}`,
  ),
  cancelUserContractAutoRenew: post<ErrorReply, [id: number]>('/user-contracts/cancel-auto-renew', {
    // The id travels in the body here, not in the path: 12 becomes { id: 12 }. The parameter's
    // name is also the field's name, so renaming it changes the request.
    body: (id) => ({ id }),
  }),
  updateUserContractAutoRenewContractId: post<ErrorReply, [userContractId: number, autoRenewContractId: number]>(
    '/user-contracts/specify-auto-renew-contract-id',
    { body: (userContractId, autoRenewContractId) => ({ userContractId, autoRenewContractId }) },
  ),
  updateUserContractAutoRenewUserCouponId: post<
    ErrorReply,
    [userContractId: number, userCouponIdForAutoRenew: number | null | undefined]
  >('/user-contracts/set-user-coupon-id-for-auto-renew', {
    // Null and undefined make different requests once the body is JSON: for contract 8, null is
    // sent as a coupon field holding null, while undefined leaves the field out and sends the
    // contract's id alone.
    body: (userContractId, userCouponIdForAutoRenew) => ({ userContractId, userCouponIdForAutoRenew }),
  }),
  doSelfContractTasks: post<ErrorReply>('/user-contracts/do-self-contract-tasks'),

  // Options, locations and metadata
  getRavoOptions: get<OptionRecord[]>('/ravo-options'),
  getLocationByCustomQuery: get<LocationRecord[], [query: { where: { name: string } }]>(
    (query) => at`/location/custom-nest-query?query=${JSON.stringify(query)}`,
  ),
  getLocationMetaByIdAndKey: get<LocationMetaRecord[], [{ locationId: number; metaKey: string }]>(
    ({ locationId, metaKey }) => at`/location-meta/find-by-location-id-and-key-for-user/${locationId}/${metaKey}`,
  ),
  getLocationSpecificEFences: get<EFenceRecord[]>('/location-meta/multi-feature-efences'),
  getScooterMeta: get<ScooterMetaRecord[]>('/scooter-meta/for-users'),
  getScooterEFenceStatusLogsMeta: get<ScooterMetaRecord[], [scooterId: number]>(
    (id) => at`/scooter-meta/get-by-scooter-id-for-users/${id}`,
  ),
  getRentalStationMeta: get('/scooter-rental-station-meta/for-users'),
};
