import type { CarouselPageItem } from '@/components/CarouselPage';
import scooterSpecification from '@/styles/images/LM_tutorial_spec_3x.png';
import ravo from '@/styles/images/logo_simple_style1_3x.png';
import switchService from '@/styles/images/TeachingAfterRegister/teaching_0.png';
import findMachine from '@/styles/images/TeachingAfterRegister/teaching_1.png';
import scanCode from '@/styles/images/TeachingAfterRegister/teaching_2.png';
import findStation from '@/styles/images/TeachingAfterRegister/teaching_3.png';
import scooter1 from '@/styles/images/TeachingAfterRegister/tutorial_scooter_1.png';
import scooter2 from '@/styles/images/TeachingAfterRegister/tutorial_scooter_2.png';
import scooter3 from '@/styles/images/TeachingAfterRegister/tutorial_scooter_3.png';
import scooter4 from '@/styles/images/TeachingAfterRegister/tutorial_scooter_4.png';
import scooter5 from '@/styles/images/TeachingAfterRegister/tutorial_scooter_5.png';
import scooter6 from '@/styles/images/TeachingAfterRegister/tutorial_scooter_6.png';
import vehicle1 from '@/styles/images/TeachingAfterRegister/tutorial_vehicle_1.png';
import vehicle2 from '@/styles/images/TeachingAfterRegister/tutorial_vehicle_2.png';
import vehicle3 from '@/styles/images/TeachingAfterRegister/tutorial_vehicle_3.png';
import vehicle4 from '@/styles/images/TeachingAfterRegister/tutorial_vehicle_4.png';
import vehicle5 from '@/styles/images/TeachingAfterRegister/tutorial_vehicle_5.png';
import vehicle6 from '@/styles/images/TeachingAfterRegister/tutorial_vehicle_6.png';
import vehicleSpecification1 from '@/styles/images/Tutorial/EM_tutorial_spec_ie125_1.png';
import vehicleSpecification2 from '@/styles/images/Tutorial/EM_tutorial_spec_ie125_2.png';
import ie125 from '@/styles/images/Tutorial/logo_ie125_3x.png';

/** Lines of 14 characters at most: more don't fit on small phones. */
type Slides = readonly CarouselPageItem[];

/** What the app does. */
export const APP_SLIDES: Slides = [
  {
    source: switchService,
    title: '切換電動機車／滑板車',
    content: '點選切換鈕選擇車種，\n地圖就會顯示該服務的站點。',
  },
  { source: findMachine, title: '一按搜車', content: '點選下方按鈕，系統會找到\n離你最近且電量充足的車輛。' },
  { source: scanCode, title: '掃碼借車', content: '點選首頁的掃碼按鈕，\n掃描 QR Code 租車，\n立即享受 ravo 服務。' },
  {
    source: findStation,
    title: '站點還車',
    content: '在站點搜尋欄輸入目的地，\n找到離目的地最近的站點\n與各站可借的車輛數。',
    bottomButtonContent: '開始騎乘',
  },
];

/** The first ride on a kick-scooter. */
export const SCOOTER_SLIDES: Slides = [
  { source: scooterSpecification, topBar: { barTitleSource: ravo, barTitle: '' } },
  { source: scooter1, title: '點選『啟動車機』', content: '在 app 按下「啟動車子」，\n喚醒車機。' },
  { source: scooter2, title: '一腳蹬地，起步咘', content: '踢起側柱，一腳站上滑板車，\n另一腳用力蹬地。' },
  { source: scooter3, title: '手壓電門，持續行', content: '滑板車滑行時，\n右手持續壓住電門。' },
  { source: scooter4, title: '勿騎出校外', content: '遵守交通規則並注意周遭，\n騎出校園將會斷電。' },
  { source: scooter5, title: '臨停也放心', content: '按下「臨停」並停好滑板車，\n離開後其他人也無法騎走。' },
  {
    source: scooter6,
    title: '還車停放好',
    content: '在 ravo 找到還車站點，\n騎到該處後按下「還車」，\n並確認感應到車輛。',
  },
];

/** The first ride on an e-motorbike. */
export const VEHICLE_SLIDES: Slides = [
  { source: vehicleSpecification1, topBar: { barTitleSource: ie125, barTitle: '' } },
  { source: vehicleSpecification2, topBar: { barTitleSource: ie125, barTitle: '' } },
  { source: vehicle1, title: '拔起充電器', content: '按住充電槍上方的按鈕，\n向後拔出。' },
  { source: vehicle2, title: '點選『啟動車子』', content: '在 app 按下「啟動車子」，\n喚醒車機。' },
  { source: vehicle3, title: '按下煞車和啟動鍵', content: '按住煞車，\n同時按下「啟動」鍵。' },
  { source: vehicle4, title: '勿騎到收訊不佳之處', content: '遵守交通規則，\n請勿騎到山區、地下室等地方。' },
  { source: vehicle5, title: '臨停也放心', content: '按下「熄火臨停」，\n停好機車即可離開。' },
  { source: vehicle6, title: '還車停放好', content: '找到還車站點，\n騎進 ravo 停車格，\n並接上充電器。' },
];
