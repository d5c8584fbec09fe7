/** Letters without meaning: they show whether a screen takes its texts from here. What is missing is shown in English. */
export const gb = {
  common: {buttons: {Save: 'svsv', Back: 'bkbk', Next: 'nxnx'}},
  vitals: {details: {dateTimeToast: 'vtvt'}},
  timeline: {deleteWarning: 'tltl'},
  serviceSelection: {noServiceError: 'srsr'},
  login: {loginButtonText: 'lglg'},
} as const;
