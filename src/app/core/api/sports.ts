import type { Code } from '../http/envelope';

/** A school whose pupils a physical-education teacher tests. */
export interface MappedSchool {
  AssiSchlId: Code;
  AssiSchlName: string;
  /** Class, section and strength of each section: "7-B-17,8-A-20". */
  MapedClsSec?: string | null;
  /** The teacher's own school. */
  CurSchlId?: Code;
  CurSchlName?: string;
  Strength?: Code;
  TechId?: Code;
  TechName?: string;
  TechTy?: Code;
}

// Battery test

export interface BatteryResult {
  /** Empty for a pupil without a result. */
  IndxId: Code;
  SchlId: Code;
  StuId: Code;
  TchId: Code;
  EvtId: string;
  EvtDte: string;
  /** Seconds or metres; empty for whoever didn't take part. */
  Value: Code;
  /** 1 present, 2 absent, 3 CWSN, 4 NC. */
  EvtStatus: Code;
  Cls: Code;
  /** 1 for a boy, 2 for a girl. */
  Gen: string;
}

export interface SavedBatteryResult {
  IndxId: Code;
  StudId: Code;
  Status: Code;
  Value: Code;
}

/** How many of a section have a result, event by event. */
export interface BatteryCount {
  Class: Code;
  Section: string;
  TotalStrength: Code;
  school_id?: Code;
  Event?: { EventId: Code; total: Code }[] | null;
}

/** What a physical-education teacher is asked once. */
export interface PeTeacherDetails {
  TchrId: Code;
  SchlId: Code;
  /** Whether a deputation interests them: 1 for yes, 2 for no. */
  WrkngIntrst: Code;
  PreDist: Code;
  SportsSpclztn: Code;
  PrsnlAchvmnt: Code;
}
