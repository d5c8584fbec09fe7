/*
 * Lays out a full page around a searchable list, with the common options in a group ahead of the
 * long one. It keeps no state of its own: a pick goes to `action`, the way back to `backAction`,
 * and the caller decides what follows.
 */
import {OptionList} from '../../controls/choices/OptionList';
import {Spinner} from '../../controls/Spinner';
import {BackButton, Toolbar} from '../../controls/Toolbar';
import type {Options, PicklistOption} from '../../reference/picklistOption';
import {PcrTitleHeader} from './PcrTitleHeader';

interface LookupListPageProps {
  readonly options: Options;
  /** Frequent ones, shown first. */
  readonly commonOptions?: Options;
  readonly action: (option: PicklistOption) => void;
  readonly backAction: () => void;
  /** Found again by its name. */
  readonly selectedOption?: PicklistOption | null;
  readonly listHeader?: string;
  /** A hint above the list. */
  readonly dividerText?: string;
  /**
   * The spinner replaces the list and its search field, while the toolbar with its back button
   * stays usable.
   */
  readonly loading?: boolean;
  /** In a panel beside another page, which is the main part already. */
  readonly hidePageTag?: boolean;
  /**
   * Concerns only the bar that names the report; the toolbar is always there.
   */
  readonly showHeader?: boolean;
  /**
   * Sets the "A-Z" heading and nothing else: the options are passed on in the order given, so the
   * caller has to sort them.
   */
  readonly isAlphabeticalList?: boolean;
}
/** A page for one choice out of a long list. */
export function LookupListPage({
  options,
  commonOptions = [],
  action,
  backAction,
  selectedOption,
  listHeader = '',
  dividerText,
  loading,
  hidePageTag,
  showHeader = true,
  isAlphabeticalList = true,
}: LookupListPageProps) {
  // A document should show only one `main`, so inside a panel a plain `div` takes its place.
  const Frame = hidePageTag ? 'div' : 'main';
  return (
    <div className="page" id={hidePageTag ? undefined : 'singleSelectPage'}>
      <header>
        {showHeader && <PcrTitleHeader />}
        <Toolbar title={listHeader} start={<BackButton testId="BackSingleSelect" onClick={backAction} />} />
      </header>
      <Frame className="lookup">
        {loading ? (
          <Spinner />
        ) : (
          <OptionList
            searchTestId="SearchBar"
            header={dividerText && <small className="roomy-only">{dividerText}</small>}
            groups={[
              {heading: 'Common', options: commonOptions},
              {heading: isAlphabeticalList ? 'A-Z' : undefined, options},
            ]}
            isChosen={({name}) => Boolean(selectedOption) && name === selectedOption?.name}
            onPick={action}
          />
        )}
      </Frame>
    </div>
  );
}
