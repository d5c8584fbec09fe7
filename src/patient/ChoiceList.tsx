/*
 * Draws a LongChoice, which brings its own selectors, texts and actions, so the components here
 * know nothing of allergies or conditions. A press asks the choice for actions that fit the state
 * at that moment, and batch puts them together. Where the list has nothing to show for a search, a
 * card offers to add the searched text by hand.
 */
import {useState} from 'react';
import {shallowEqual} from 'react-redux';
import {AccordionCard} from '../controls/AccordionCard';
import {ChipList} from '../controls/choices/ChipList';
import {OptionList} from '../controls/choices/OptionList';
import {SegmentButtons} from '../controls/choices/SegmentButtons';
import {batch} from '../platform/slice';
import {Toast} from '../platform/Toast';
import {useApp, useValue} from '../platform/useApp';
import {useSaved} from '../report/useSaved';
import {text} from '../resources/text';
import type {LongChoice} from './longChoice';

interface ChoiceProps {
  readonly choice: LongChoice;
}
/** What is chosen, each with a cross that takes it away. */
export function ChosenChips({choice, id}: ChoiceProps & {readonly id: string}) {
  const {put, state} = useApp();
  // Compared entry by entry, so a selector that builds a new array of the same entries causes no
  // new drawing.
  const chosen = useValue(choice.chosen, shallowEqual);
  if (!chosen.length) return <p className="section-title">{choice.hint}</p>;
  return <ChipList id={id} scrolls chips={chosen} testId={choice.chipTestId} onRemove={chip => put(batch(choice.remove(chip, state())))} />;
}

interface ByHandProps {
  readonly typed: LongChoice['typed'];
  readonly onAdd: (kind?: string) => void;
  readonly onCancel: () => void;
}
function ByHand({typed: {heading, kinds}, onAdd, onCancel}: ByHandProps) {
  // Starts with the first segment, so a typed entry has a kind even if nobody presses one. Without
  // kinds it stays undefined, and onAdd is called without a kind.
  const [kind, setKind] = useState(kinds?.segments[0]);
  const content = (
    <div className="stack">
      {kinds && (
        <>
          <h3 className="section-title" id="type-label">
            {kinds.label}
          </h3>
          <SegmentButtons label={kinds.label} segments={kinds.segments} selected={kind?.name} onChange={setKind} />
        </>
      )}
      <div className="buttons">
        <button type="button" className="button" data-testid="CustomInputCancel" onClick={onCancel}>
          {text('common.buttons.Cancel')}
        </button>
        <button type="button" className="button primary" data-testid="CustomInputCancelAdd" onClick={() => onAdd(kind?.id)}>
          {text('common.buttons.Add')}
        </button>
      </div>
    </div>
  );
  return <AccordionCard heading={heading} content={content} />;
}

/** The long list with what is chosen above it. */
export function ChoiceList({choice, id}: ChoiceProps & {readonly id: string}) {
  const {put, state} = useApp();
  const options = useValue(choice.options);
  // Only the subscription matters here, not the value. isTicked reads state() while drawing, which
  // subscribes to nothing, so without this line the ticks could stay as they were after a press.
  useValue(choice.chosen, shallowEqual);
  const {typed} = choice;
  const [tellAdded, added] = useSaved(typed.added);
  const [isRefused, setIsRefused] = useState(false);
  // Returns true only if the choice answered with actions, and then the caller clears the search.
  // A refusal puts nothing, shows the toast and leaves the search text to be corrected. An empty
  // array isn't a refusal.
  const add = (name: string, kind?: string) => {
    const actions = typed.add(name, state(), kind);
    setIsRefused(!actions);
    if (!actions) return false;
    put(batch(actions));
    tellAdded();
    return true;
  };
  return (
    <>
      <OptionList
        ticks
        columns
        testId={choice.optionTestId}
        groups={[{options}]}
        isChosen={option => choice.isTicked(option, state())}
        onPick={option => put(batch(choice.toggle(option, state())))}
        header={
          <>
            <h2 className="section-title">{choice.label}</h2>
            <ChosenChips choice={choice} id={id} />
          </>
        }
        nothing={(search, clear) => <ByHand typed={typed} onCancel={clear} onAdd={kind => add(search, kind) && clear()} />}
      />
      {added}
      {isRefused && <Toast text={typed.refused} tone="warning" duration={2000} onClose={() => setIsRefused(false)} />}
    </>
  );
}
