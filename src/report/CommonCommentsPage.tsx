import {useState} from 'react';
import {Redirect} from 'wouter';
import {PnnvTextArea} from '../controls/fields/PnnvTextArea';
import {BackButton, Toolbar, ToolbarButton} from '../controls/Toolbar';
import {useValidationMessage} from '../fieldrules/ValidationMessage';
import {PcrTitleHeader} from '../platform/frame/PcrTitleHeader';
import {useGo, useLeave} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import {checkedText, comments, saveOf, writeComment} from './comments';
import {useSaved} from './useSaved';

interface CommentsPageProps {
  readonly id?: string;
  readonly contentId?: string;
  /** The text's test id: its title, unless told otherwise. */
  readonly testId?: (title: string) => string;
}
/** The comment that was chosen by its icon, on a page of its own. */
export default function CommonCommentsPage({
  id = 'CommonCommentsPage',
  contentId = 'main-comments-page-content',
  testId = title => title,
}: CommentsPageProps) {
  const app = useApp();
  const go = useGo();
  const comment = useValue(state => state.__comments);
  const {commentPageTitle, commentText, commentMaxLength, hideComments, onChangeAction, previousPagePath} = comment;
  const error = useValidationMessage({id: onChangeAction[0] ?? '', value: checkedText(comment)});
  const [tellSaved, toast] = useSaved('The comment is saved');

  // Its title tells that a comment is being written: it must not outlast the page, however that is left.
  useLeave(() => app.put(comments.do.RESET_COMMENTS_STATE()));

  // Whoever comes by the browser's history has chosen none: what is typed would be lost.
  const [chosen] = useState(onChangeAction.length > 0);
  if (!chosen) return <Redirect to={TabRoutes.CHART_ROUTE} replace />;
  const back = () => {
    if (previousPagePath) go(previousPagePath, {replace: true});
    else history.back();
  };
  const save = () => {
    for (const action of saveOf(comment)) app.put(action);
    tellSaved();
  };
  return (
    <div className="page" id={id}>
      <header>
        <PcrTitleHeader />
        <Toolbar
          title={commentPageTitle}
          start={<BackButton testId="Back" onClick={back} />}
          end={<ToolbarButton label={text('common.buttons.Save')} testId="Save" onClick={save} />}
        />
      </header>
      <main className="content" id={contentId}>
        <PnnvTextArea
          label={commentPageTitle}
          testId={testId(commentPageTitle)}
          value={hideComments ? '' : commentText}
          maxLength={commentMaxLength}
          rows={10}
          phi
          error={error}
          onChange={typed => writeComment(app, typed)}
        />
      </main>
      {toast}
    </div>
  );
}
