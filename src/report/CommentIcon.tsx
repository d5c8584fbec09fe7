import MessageSquareText from 'lucide-react/icons/message-square-text';
import {ValidationMessage} from '../fieldrules/ValidationMessage';
import {useGo} from '../platform/navigation';
import {TabRoutes} from '../platform/routes';
import {useApp} from '../platform/useApp';
import {type Comments, checkedText, chooseComment} from './comments';

interface CommentIconProps extends Partial<Comments> {
  /** Opens something else than the comments page. */
  readonly onClick?: () => void;
  /** Says what the icon is for where nothing beside it does. */
  readonly showLabel?: boolean;
  /** It only tells whether there is a comment. */
  readonly disabled?: boolean;
  /** The setter whose messages stand under the icon. */
  readonly validationAction?: string;
}
/** Opens the comment of a section; a dot tells that there is one. */
export function CommentIcon({onClick, showLabel, disabled, validationAction, ...comment}: CommentIconProps) {
  const app = useApp();
  const go = useGo();
  const open = () => {
    chooseComment(app, comment);
    go(TabRoutes.BODY_ASSESSMENT_COMMENTS, {replace: true});
  };
  const written = Boolean(comment.commentText) && !comment.hideComments;
  return (
    <div id="common-comment-icon">
      <button type="button" className={showLabel ? 'button plain' : 'icon-button'} disabled={disabled} onClick={onClick ?? open}>
        <span className={written ? 'dotted' : undefined}>
          <MessageSquareText className="icon" />
        </span>
        <span className={showLabel ? undefined : 'visually-hidden'}>Comments</span>
        {written && <span className="visually-hidden">(written)</span>}
      </button>
      {validationAction && <ValidationMessage id={validationAction} value={checkedText(comment)} />}
    </div>
  );
}
