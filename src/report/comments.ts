import {onOneLine} from '../fieldrules/fieldChecks';
import {type Action, batch, slice} from '../platform/slice';
import type {App} from '../platform/store';

/** The comment that the comments page edits. Its field is told as data, so that one page serves every section. */
export const comments = slice(
  'comments',
  {
    commentPageTitle: '',
    commentText: '',
    commentMaxLength: 500,
    /** Type and field of the comment's setter. */
    onChangeAction: [] as readonly string[],
    /** Type of the action that saves its section. */
    saveAction: [] as readonly string[],
    previousPagePath: '',
    /** Several comments that differ stand under one icon: the page starts empty. */
    hideComments: false,
  },
  e => ({
    HIDE_COMMENTS: e.set('hideComments'),
    RESET_COMMENTS_STATE: e.reset(),
  }),
);
export type Comments = typeof comments.initial;

/** What is checked of a comment. */
export const checkedText = ({commentText = ''}: Partial<Comments>) => onOneLine(commentText);

const set = comments.do;
/** Tells the comments page what to edit. */
export function chooseComment({put, state}: App, comment: Partial<Comments>) {
  const chosen = {...comments.initial, ...comment};
  put(
    batch([
      set.SET_ON_CHANGE_ACTION(chosen.onChangeAction),
      set.SET_COMMENT_TEXT(chosen.commentText),
      set.SET_COMMENT_PAGE_TITLE(chosen.commentPageTitle),
      set.SET_PREVIOUS_PAGE_PATH(chosen.previousPagePath),
      set.HIDE_COMMENTS(chosen.hideComments),
      set.SET_COMMENT_MAX_LENGTH(chosen.commentMaxLength || state().__comments.commentMaxLength),
      set.SET_SAVE_ACTION(chosen.saveAction),
    ]),
  );
}

export const saveOf = ({saveAction: [type]}: Comments): readonly Action[] => (type ? [{type}] : []);
/** Each change goes to the comment's own field and is saved at once. */
export function writeComment({put, state}: App, text: string) {
  const comment = state().__comments;
  const [type, field] = comment.onChangeAction;
  if (!type || !field) return;
  put(batch([{type, [field]: text} as Action, set.SET_COMMENT_TEXT(text), set.HIDE_COMMENTS(false), ...saveOf(comment)]));
}
