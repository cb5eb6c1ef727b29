import { Component } from '@angular/core';
@Component({ selector: 'app-view-image', template: `` })
export default class ViewImagePage {}
