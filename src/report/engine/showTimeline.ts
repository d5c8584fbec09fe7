import type {PcrDocument} from '../../platform/pcrStore';
import type {App} from '../../platform/store';
import {openReportId} from './home';
import {patientOf} from './patient';
import {timeline} from './timeline';

/** Shows the timeline as the report holds it, while it is the open one. */
export function showTimeline(report: PcrDocument, {state, put}: App) {
  if (openReportId(state()) === report.pcrId) put(timeline.do.SET_ACTIVITY_LOG({items: patientOf(report).timelineItems ?? []}));
}
