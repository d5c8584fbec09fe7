import MessageSquareText from 'lucide-react/icons/message-square-text';
import {useState} from 'react';
import {PnnvTextArea} from '../controls/fields/PnnvTextArea';
import {BackButton} from '../controls/Toolbar';
import {useValidationMessage} from '../fieldrules/ValidationMessage';
import {type Action, batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {CommentIcon} from '../report/CommentIcon';
import {checkedText} from '../report/comments';
import {shownComment} from './exams';

/** Depends on most of the assessment, and is small enough to follow all of it. */
const useShownComment = () => shownComment(useValue(state => state));

/** Opens the comment on what is examined. */
export function ExamCommentIcon({onClick}: {readonly onClick?: (() => void) | undefined}) {
  const comment = useShownComment();
  return comment && <CommentIcon {...comment} {...(onClick && {onClick})} validationAction={comment.onChangeAction[0]} />;
}

/** The comment on what is examined, beside it. */
export function AssessmentNarrativesSection({handleBackClick}: {readonly handleBackClick?: (() => void) | undefined}) {
  const {put} = useApp();
  const comment = useShownComment();
  const error = useValidationMessage({id: comment?.onChangeAction[0] ?? '', value: comment && checkedText(comment)});
  // Parts whose comments differ show none, until the crew writes one for all of them.
  const [isHidden, setHidden] = useState(comment?.hideComments ?? false);
  if (!comment) return null;
  const {commentText: stored, commentMaxLength, onChangeAction, saveAction, disabled} = comment;
  const write = (text: string) => {
    setHidden(false);
    if (text === stored && !isHidden) return;
    const [type, field] = onChangeAction;
    put(batch([{type, [field]: text} as Action, ...saveAction.map(type => ({type}))]));
  };
  return (
    <section className="exam-comment" id="assessment-narratives-section">
      <div className="section-title">
        {handleBackClick && <BackButton onClick={handleBackClick} />}
        <MessageSquareText className="icon" />
        <h2>Comments</h2>
      </div>
      <PnnvTextArea
        label="Comments"
        hidesLabel
        value={isHidden ? '' : stored}
        maxLength={commentMaxLength}
        rows={10}
        phi
        disabled={disabled}
        error={error}
        onChange={write}
      />
    </section>
  );
}
