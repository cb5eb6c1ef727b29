import { Routes } from '@angular/router';
import TabsPage from './core/tabs/tabs.page';
import { libraryTabsRoutes } from './library/library.routes';

/** The library's pages stand in the same shell under an address of their own. */
export default [{ path: '', component: TabsPage, children: libraryTabsRoutes }] satisfies Routes;
