/** The pages of the app: what one is, the stack of open ones, how they open and close, and what a page can listen to. */
export * from './front-messages'
export * from './going-back'
export { isSigningIn, keepPagesFor, returnToKept } from './kept'
export * from './life'
export { openPage, preparePage, registerPages, relaunch, replacePage } from './opening'
export { pageKey, pageMotion, type Page, type Query } from './page'
export {
  appFront,
  atDevice,
  doubtPages,
  emit,
  forFrontPage,
  frontPage,
  goBack,
  pageMounted,
  pages,
  setAppFront,
  settleDoubt,
} from './stack'
export * from './waiting'
