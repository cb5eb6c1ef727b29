import { inject, Injectable } from '@angular/core';
import { withQuery } from '../http/address';
import { DataService } from '../http/data.service';
import { Code, Row } from '../http/envelope';
import { AppEnvironment } from '../settings/app-environment';
import type { TrainingListRow } from './training';

/** The serverless gateways' lists of classes, pupils and staff: bare arrays of rows. */
@Injectable({ providedIn: 'root' })
export class AwsService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);

  getAllClassList = (code: Code, schId: Code) => this.list('/mobileattendance/classsection', { code, schId });
  getClassList = (code: Code, tchId: Code) => this.list('/mobileattendance/classteacher', { code, tchId });
  getStudentList = (code: Code, schId: Code, classId: Code, section: Code) =>
    this.list('/mobileattendance/studentlist', { code, schId, classId, section });
  getTeacherList = (code: Code, schId: Code) => this.list('/mobileattendance/stafflist', { code, schId });
  getRteStudentList = (code: Code, school_id: Code) =>
    this.list('/rte_attdn_lambda_python', { code, school_id }, this.environment.awsApiUrlNew);
  getTeacherTrainingList = (code: Code, classfic: Code, stdclass: Code) =>
    this.list<TrainingListRow>('/zarp/zarptrng', { code, classfic: `'${classfic}'`, stdclass });

  /** In place of an empty list the gateways send null. */
  private async list<T = Row>(path: string, query: Record<string, Code>, base = this.environment.awsApiUrl) {
    const rows = await this.data.getData<T[] | null>(withQuery(base + path, query), true);
    return rows === undefined ? undefined : rows || [];
  }
}
