/*
 * Presents the shared comments page for the initial assessment, with test ids made from titles
 * without their blanks.
 */
import CommonCommentsPage from '../../report/CommonCommentsPage';

const withoutBlanks = (title: string) => title.replaceAll(' ', '');
export default () => <CommonCommentsPage id="InitialAssessmentCommentsPage" contentId="main-pn-content" testId={withoutBlanks} />;
