import type { Code } from '../http/envelope';

// Resource persons: they teach the arts at the schools of a block

export interface ArpMappingEntry {
  id: Code;
  name: string;
  key_art_form: string | null;
  /** Of the person's record with this school; null when there has never been one. */
  IndxId?: Code;
  /** 1 while mapped to the school. */
  checkStaus: Code;
  /** 1 when that can't be changed. */
  map_status: Code;
}

export interface ArpMapping {
  /** Empty for a new one. */
  IndxId: Code;
  ARPid: Code;
  SchlId: Code;
  Isactive: number;
}

/** Somebody who may teach a group of the school. */
export interface SchoolArpEntry {
  teacher_id: Code;
  teacher_name: string;
  /** 1 for the school's own staff. */
  type: Code;
}

// Batches and groups

/** Of 200 pupils. */
export interface ArtBatch {
  /** Of a saved one. */
  IndxID?: Code;
  SchlId?: Code;
  BatchId: Code;
  /** 1 Monday to 5 Friday; 0 until it is chosen. */
  Day: Code;
  /** A pair of periods, 1 to 4; 0 until it is chosen. */
  Session: Code;
}

export interface ArtFacilitatorEntry {
  ArpArtFacilitator: Code;
}

/** A group of a batch, of 40 pupils. */
export interface ArtGroup {
  /** Empty for a new one. */
  IndxId?: Code;
  BatchId?: Code;
  SchlId?: Code;
  GroupName?: string;
  /** Who teaches it. */
  ARPid?: Code;
  ArpArtFacilitator?: Code;
  /** Who keeps it together. */
  ArpAnchor?: Code;
  /** The anchor once more. */
  teacher_id?: Code;
}

/** A group as all pages of the programme read it. */
export interface AllocatedGroup {
  batch_id: Code;
  group_id: Code;
  group_name: string;
  day?: Code;
  session?: Code;
  /** Who teaches it. */
  teacher_name?: string | null;
  key_art_form?: string | null;
  /** The login name of its anchor. */
  anchor_id?: Code;
}

/** A pupil in a group. */
export interface StudListEntry {
  id: Code;
  /** Of the membership. */
  indexid: Code;
  batch_id: Code;
  group_id: Code;
  /** The pupil's id once more. */
  studId?: Code;
  studName?: string;
  newUlorId?: Code;
  Class?: Code;
  /** 1 when chosen for a group that is edited. */
  status?: Code;
}

export interface ArtGroupMember {
  /** Empty for a new one. */
  IndxId: Code;
  SchlId: Code;
  StudenId: Code;
  BatchId: Code;
  GroupId: Code;
  Cls: Code;
  Sec: Code;
}

/** Who may be a group's facilitator or anchor. */
export interface ArtSpecialTeacher {
  Id: Code;
  TechName: string;
}

/** One group with its pupils. The server's spelling. */
export interface ArtGroupEdit {
  studen_list: Pick<ArtGroupMember, 'IndxId' | 'SchlId' | 'StudenId'>[];
  group_detial: Omit<ArtGroup, 'GroupName'> & { GroupName: Code };
}

// Sessions

export interface ArtOtpRequest {
  IndexId: string;
  SchlId: Code;
  TeachId: Code;
}

export interface ArtPupil {
  id: Code;
  name: string;
  user_id?: Code;
}

/** A group of a resource person, with how far its session of today has got. Pages hand the whole row on as `data`. */
export interface ArtSessionGroup {
  id: Code;
  batch_id: Code;
  group_name: string;
  day: Code;
  session: Code;
  school_id: Code;
  students_details?: ArtPupil[] | null;
  StartStatus?: Code;
  EndStatus?: Code;
  /** Of the day's passwords. */
  IndexId?: Code;
}

export interface ArtOtpStatus {
  id: Code;
  group_id: Code;
  StartStatus: Code;
  EndStatus: Code;
}

export interface ArtOtpStart {
  IndexId: string;
  SchlId: Code;
  ArpId: Code;
  BatchId: Code;
  GroupId: Code;
  Session: Code;
  StartOtp: string;
}

export interface ArtOtpEnd {
  IndexId: Code;
  EndOtp: string;
}

export interface ArtPupilRating {
  IndexId: string;
  SchlId: Code;
  BatchId: Code;
  GroupId: Code;
  StudId: Code;
  /** As "2026/03/05". */
  SessionDate: string;
  /** 0 for who wasn't there, else 1 to 5 stars. */
  Rating: number;
  RatingBY: Code;
}

export interface ArtCourseMaterial {
  /** The name of the week's film. */
  video_1?: string | null;
  learning_plan: string;
  learning_obj: string;
  learning_outcomes: string;
}

/** The keys of the files that prove a session. */
export interface ArtGroupUpload {
  IndxId: string;
  SchlId: Code;
  BatchId: Code;
  GroupId: Code;
  /** The anchor's login name. */
  ArpId: Code;
  Photo: string | null;
  Photo1: string | null;
  Video: string | null;
}
