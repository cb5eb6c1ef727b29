import { Component } from '@angular/core';
@Component({ selector: 'app-baseline-report', template: '' })
export default class BaselineReportsPage {}
