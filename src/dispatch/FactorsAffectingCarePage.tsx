/*
 * Hands the rows of `factorsGroups` to the shared section page, together with the action that
 * saves them and the message that confirms it.
 */
import {SectionPage} from '../report/SectionPage';
import {factorsAffectingCare, factorsGroups} from './factorsAffectingCare';

/** What delayed or hampered the call. */
export default function FactorsAffectingCarePage() {
  return (
    <SectionPage
      id="FactorsAffectingCarePage"
      title="Factors Affecting Care"
      groups={factorsGroups}
      saved="Factors affecting care are saved"
      save={factorsAffectingCare.do.SAVE_FACTORS_AFFECTING_CARE_STATE}
    />
  );
}
