import { Component } from '@angular/core';
@Component({ selector: 'app-assessment-report-baseline', template: '' })
export default class AssessmentReportBaselinePage {}
