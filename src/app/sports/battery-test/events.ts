export interface BatteryEvent {
  id: string;
  menu: string;
  image: string;
  /** What the teacher types: a time, or metres and centimetres. */
  entry: 'seconds' | 'minutes' | 'distance';
  /** Saved results that haven't changed are sent again with every save. */
  sendsAll?: true;
}

export const EVENTS: readonly BatteryEvent[] = [
  { id: '1', menu: '50m Run', image: 'sports/50m run.svg', entry: 'seconds' },
  { id: '2', menu: '600/800m Run', image: 'sports/600-800m Run.svg', entry: 'minutes' },
  { id: '3', menu: '6*10m Shuttle', image: 'sports/6-10m Shuttle.svg', entry: 'seconds', sendsAll: true },
  { id: '4', menu: '4Kg Shot Put', image: 'sports/4kg shotput.svg', entry: 'distance' },
  { id: '5', menu: 'Long Jump', image: 'sports/Longjump.svg', entry: 'distance', sendsAll: true },
];

export const eventOf = (id: unknown) => EVENTS.find((event) => event.id === String(id));

type Typed = Partial<Record<string, string | null>>;

const isNumber = (text?: string | null) => /^\d*$/.test(text ?? '');

/** "0.7" for 7 tenths: what is typed for the fraction stands after the point as it is. Nothing when it is missing. */
export function timeValue({ minutes, seconds, milliseconds }: Typed) {
  if (!milliseconds || ![minutes, seconds, milliseconds].every(isNumber)) return undefined;
  return `${Number(minutes ?? 0) * 60 + Number(seconds ?? 0)}.${milliseconds}`;
}

/** 3 m and 5 cm are "3.05". */
export const distanceValue = ({ meter, cm }: Typed) =>
  meter && cm && isNumber(cm) ? `${meter}.${cm.padStart(2, '0')}` : undefined;

/** The result that was typed for an event, unless something is missing. */
export const typedResult = (event: BatteryEvent | undefined, typed: Typed) =>
  event?.entry === 'distance' ? distanceValue(typed) : timeValue(typed);
