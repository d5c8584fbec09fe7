/*
 * Shows laboratory values as one accordion card per category found in the options of the state.
 * The cards share labsForm and differ in the fields that labFields derives from their category.
 */
import {useMemo} from 'react';
import {AccordionCard} from '../controls/AccordionCard';
import {FieldGrid} from '../controls/rows/FormFields';
import {useValue} from '../platform/useApp';
import type {LabsCategory} from '../reference/optionLists';
import {hasValues, headingOf, labFields, labsForm} from './labs';

function LabCard({category}: {readonly category: LabsCategory}) {
  const rows = useMemo(() => labFields(category), [category]);
  // Selects the outcome of the check and not the labs themselves, so typing a further value into a
  // category that is already marked gives this card no reason to redraw.
  const isFilled = useValue(({labs}) => hasValues(labs, category));
  return (
    <AccordionCard
      heading={headingOf(category.category)}
      isCheckMark={isFilled}
      dataTestId={category.category}
      content={<FieldGrid form={labsForm} rows={rows} />}
    />
  );
}

/** The values of a laboratory report, in the groups of the service. */
export function LabCards() {
  const categories = useValue(({options}) => options.labsOptions.labsConfigOptions);
  return categories.map(category => <LabCard key={category.category} category={category} />);
}
