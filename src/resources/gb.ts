/** Letters without meaning: they show whether a screen takes its texts from here. What is missing is shown in English. */
export const gb = {
  common: {buttons: {Save: 'svsv', Back: 'bkbk', Next: 'nxnx'}},
  vitals: {Vitals: 'vtvt'},
  timeline: {Timeline: 'tltl', Summary: 'smsm'},
  serviceSelection: {service: 'srsr'},
  login: {loginButtonText: 'lglg'},
} as const;
