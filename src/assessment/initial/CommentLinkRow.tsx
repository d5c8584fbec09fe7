import MessageSquareText from 'lucide-react/icons/message-square-text';
import {part} from '../../controls/rows/FormFields';
import {useGo} from '../../platform/navigation';
import {TabRoutes} from '../../platform/routes';
import {type Action, batch} from '../../platform/slice';
import {useApp, useValue} from '../../platform/useApp';
import type {State} from '../../state';
import {type AssessmentComment, openComment} from './assessmentComments';

interface CommentLink {
  /** Takes a whole line of the grid. */
  readonly wide?: boolean;
  /** Dispatched with the press. */
  readonly before?: readonly Action[];
}
/** Opens a comment on a page of its own; a dot tells that there is one. */
function CommentLinkRow({comment, wide, before = []}: CommentLink & {readonly comment: AssessmentComment}) {
  const app = useApp();
  const go = useGo();
  const isDataPresent = useValue(state => comment.written(state) !== '');
  const open = () => {
    app.put(batch(before));
    openComment(app, comment);
    go(TabRoutes.INITIAL_ASSESSMENT_COMMENTS);
  };
  return (
    <button type="button" id="commentContent" className={`button ${wide ? 'wide' : ''}`} onClick={open}>
      <span className={isDataPresent ? 'dotted' : undefined}>
        <MessageSquareText className="icon" />
      </span>
      <span>Comments</span>
      {isDataPresent && <span className="visually-hidden">(written)</span>}
    </button>
  );
}

/** The link among the rows of a section. */
export const commentLink = (comment: AssessmentComment, {show, ...link}: CommentLink & {readonly show?: (state: State) => boolean} = {}) =>
  part(comment.title, () => <CommentLinkRow comment={comment} {...link} />, {show, filled: state => comment.written(state) !== ''});
