import type {CustomStrokeScaleQuestion} from '../../reference/optionLists';
import type {Options, PicklistOption} from '../../reference/picklistOption';

/** The questions of a scale with their answers, both in the order of the table. Its rows are answers, named by their question. */
export function questionsOf(rows: Options, scaleId: PicklistOption['id']): readonly CustomStrokeScaleQuestion[] {
  const answers = rows.filter(row => row.scaleId === scaleId);
  const questions = new Set(answers.map(({name}) => name ?? ''));
  const optionsOf = (question: string) =>
    answers
      .filter(({name}) => (name ?? '') === question)
      .map((row, index) => ({...row, name: row.fieldValue as string, ...(index === 0 && {question})}));
  return [...questions].map(question => ({
    question,
    quesId: question.toLowerCase().replaceAll(' ', '_'),
    answerOptions: optionsOf(question),
  }));
}

/** The chosen answers after one was chosen or cleared; another one takes the place of the first. */
export function answered(answers: Options, quesId: string, answer: PicklistOption | null): Options {
  const place = answers.findIndex(given => given.quesId === quesId);
  const next = answer ? [{...answer, quesId}] : [];
  return place < 0 ? [...answers, ...next] : answers.toSpliced(place, 1, ...next);
}
export const strokeTotal = (answers: Options): number => answers.reduce((sum, {fieldNumeric}) => sum + Number(fieldNumeric ?? 0), 0);
