/**
 * Holds the English texts as one nested constant, whose parts are addressed by dotted keys such as
 * `common.buttons.Save`. English also fills the gaps of other languages, so a key removed here has
 * nothing behind it. `as const` keeps the names and wordings as literal types. A text has to be
 * named in the sources by its key or by that of a group around it, or the test beside `text`
 * reports it as unused. The message below stands apart because four keys share it: a new wording
 * here reaches vitals, procedures, medications and signatures alike.
 */
const CREW_MEMBER_DELETED = 'Crew member(name) is deleted, kindly select new one from the picklist';

/**
 * What the crew is asked and told, by feature: questions, notices and messages. And words that many pages share, such as their buttons.
 * All else stands where it is shown: labels, titles, other buttons, what a row says of its value and a page of its save, texts with
 * values in them. What checks say stands in `src/fieldrules`. Pieces of a sentence keep the blanks at their ends.
 */
export const en = {
  common: {
    NoSearchResults: 'No Results Found For ',
    NoRecordsFound: 'No Records Found',
    NotAvailable: 'Not Available',
    DescriptionIsRequired: 'Description is required',
    morvixVYN: 'Morvix Vyn',
    pageFailed: "This page can't be shown. Your charts are kept on this device.",
    pageNotLoaded: 'This page could not be loaded. Please check your connection.',
    buttons: {
      Back: 'Back',
      Logout: 'Logout',
      Next: 'Next',
      Close: 'Close',
      No: 'No',
      Yes: 'Yes',
      Done: 'Done',
      Edit: 'Edit',
      Save: 'Save',
      Cancel: 'Cancel',
      Ok: 'Ok',
      Clear: 'Clear',
      ClearAll: 'Clear All',
      Add: 'Add',
      FindMore: 'Find More',
      Delete: 'Delete',
      TryAgain: 'Try again',
    },
  },
  server: {
    unreachable:
      'Unable to contact the server.  If this issue persists, please contact Nelv customer support.  If necessary, you can continue documenting with Morvix Vyn in an offline state.',
    invalidToken: 'Invalid Authentication token: You must log back in.',
    versionMismatch: 'Client - Server Version Mismatch: Please update the app to the latest version.',
    signInAgain: 'You must re-enter your user credentials to continue documentation.',
  },
  vitals: {
    details: {
      dateTimeToast: 'Procedure times associated with this vital have been updated',
      ptaToast: 'PTA status for procedures associated with this vital have been updated',
      form: {
        AssessedByError: CREW_MEMBER_DELETED,
      },
    },
  },
  timeline: {
    notImplemented: 'Not Implemented',
    deleteWarning: 'Deleting these vitals will delete associated actions as well. Do you wish to continue?',
  },
  serviceSelection: {
    pleaseSelect: 'Please select a service.',
    noServiceError: 'Services cannot be found for your user. Please contact your administrator',
  },
  login: {
    notLoaded: 'The application could not be loaded. Please check your connection.',
    storageBlocked: {
      header: 'This browser stores nothing',
      message:
        "Charts are kept on this device until they are uploaded, and this browser's settings don't allow it. Allow cookies and site data for this site, then try again.",
    },
    loginForm: {
      loginButtonText: 'LOGIN',
      defaultAuthError: 'Your username or password were incorrect, please try again',
      viaNelvOnlineSSO: 'via Nelv Online (SSO)',
      viaNelvMorvixWeb: 'via Nelv Morvix web',
      viaNelvOffline: 'via Offline',
      ssoInactiveMessage: 'This account is no longer active, please login using your Nelv Online account.',
    },
    version: {
      version: 'Version',
      build: 'Build',
      branch: 'Branch',
    },
  },
  shift: {
    crewIsFull: 'Maximum limit reached',
    noClientData: 'Client data not does exist, Please contact customer support',
    noClientDataOffline: 'Client data not does exist, Please try again when online',
    olderClientData: 'Some lists of the service could not be brought up to date: ',
  },
  home: {
    closingChart: 'Closing chart...',
    ShiftSetupComplete: 'Shift Setup Complete',
    deletePCR: {header: 'Delete PCR Record', message: 'Are you sure you want to delete this record?'},
  },
  chart: {
    unreadable: "The charts on this device can't be opened now.",
    noAccess: {
      header: 'No access to the charts',
      message:
        "The charts on this device can't be opened now. They are kept, but no new chart can be stored. Sign in again to try once more.",
    },
    keyLost: {
      header: "Older charts can't be opened",
      message:
        'This device has lost the key to its older charts. They are kept, but nobody can open them here. New charts are stored as usual.',
    },
    deviceFull: {header: 'Not saved', message: 'This device is full: no new chart can be stored. Please free some storage.'},
    fullNotDeleted: {header: 'Not deleted', message: 'This device is full: the chart could not be deleted. Please free some storage.'},
    closingUnsaved: {header: 'Not saved', message: 'Some changes could not be stored on this device.'},
    closedUnsaved: {header: 'Not saved', message: 'Some changes could not be stored on this device. Open that chart again to keep them.'},
    openElsewhere: {
      header: 'Open in another tab',
      message:
        'This chart is open in another tab of this browser. If you open it here, it is stored and closed there. A signature, a photo or a vehicle incident that was not saved there is lost.',
    },
    taken: {header: 'Chart closed', message: 'This chart was opened in another tab of this browser and is closed here.'},
    gone: {
      header: 'Not saved',
      message: 'This chart is no longer here: it was uploaded or deleted, or another tab has it. The last change is not stored.',
    },
    notDeleted: {header: 'Open in another tab', message: 'This chart is open in another tab of this browser. Close it there first.'},
    changeNotStored: {
      header: 'Not saved',
      message:
        'The last changes could not be stored on this device. They stay on the screen. Please free some storage and change a field again.',
    },
    notChanged: 'The chart could not be changed on this device. Please free some storage.',
    staysAsItWas: 'The chart stays as it was: the change could not be stored on this device.',
    lastNotStored: 'The last changes could not be stored on this device',
  },
  fullChart: {
    failedUpgradePCRMsg: 'Failed to upgrade to the latest version of PCR. Contact customer support.',
    featureWorksInPortraitMode: 'This feature works best in portrait mode. Please rotate your device for optimal viewing.',
    chartSuccessfullySubmitted: 'WARNING: This PCR has been successfully uploaded to Morvix, and has been removed from this device.',
  },
  procedure: {
    header: {
      AssessedByError: CREW_MEMBER_DELETED,
    },
  },
  quickActions: {
    emptyLabel: 'No Quick Actions Configured',
    toastLabel: ' added to the activity log',
  },
  share: {
    SubmittingChart: 'Uploading chart',
    SuccessfullySubmitted: 'This chart has been successfully uploaded.',
    NewPRID: 'The new PRID is:',
    ClickLinkOrQrCodeBelow: 'Click the link below or scan the QR Code to access the chart:',
    PleaseAddressIssues: 'Please address the following issues before uploading the chart.',
    NotListed: 'Those that are not listed here stand under their fields.',
    Failure: 'PCR Upload failure. Please correct all errors in order to successfully upload this chart.',
    FailureWithoutErrors: 'PCR Upload failure.',
    KeptOnDevice: 'The chart stays on this device and can be uploaded again.',
    Offline: 'No connection: the chart stays on this device and can be uploaded once the connection is back.',
    withErrors: {
      header: 'Warning',
      message: 'There are existing errors that could cause the upload process to fail. Are you sure you want to continue?',
    },
    notChecked: "The chart could not be checked, so it can't be uploaded yet.",
    changesNotStored: 'Some changes could not be stored on this device. Please free some storage.',
    notRemoved: 'The server has this chart, but this device is too full to remove it. Please free some storage and upload it once more.',
    changedMeanwhile: 'A chart was changed while it was being uploaded. Please upload it again.',
    noPRID: 'An error occurred during fetching PRID. Please contact customer support for further assistance.',
    refused:
      "There's an error uploading the chart: Please review the entered data in the chart or contact customer support for further assistance.",
  },
  landingPage: {
    LandingPageTitle: 'Available now on the App Store',
    LandingPageSubTitle: 'To obtain the latest Morvix Vyn app, please navigate to the respective App Store for download',
  },
  notifications: {
    appTitle: 'Nelv Morvix Vyn',
  },
  pnnv: {
    cannotComplete: 'Cannot Complete',
    erasesText: 'This will erase the text that is written there',
  },
  rules: {
    scriptFailed: 'Error executing script. Please contact support.',
    loading: 'Loading Validation Rules...',
  },
  addMedicationAdministered: {
    PerformedByError: CREW_MEMBER_DELETED,
  },
  ekg: {
    noEvents: 'No events were recorded',
    noReports: 'No reports were recorded',
    noEventsSelected: 'No Events Selected',
    noReportsSelected: 'No Reports Selected',
    noResultsFound: 'No results for chosen filters',
    unanswered: "The monitor's data could not be fetched",
    previewUnavailable: 'Preview unavailable for report',
  },
  cadImport: {
    overwrites: {
      header: 'Warning',
      message: 'Importing a different CAD record will overwrite the previously imported CAD data for this PCR',
    },
    done: 'Successfully imported CAD data',
    pleaseFix: 'Please fix the following issue(s):',
    failure: 'There was an error processing your CAD import. Please contact customer support for further assistance.',
    noRecords: 'There are currently no CAD records available.',
    mayNotDisableUnitFiltering: "You don't have the required role or privilege to disable unit filtering.",
  },
  addresses: {
    unknownZip: 'City and State cannot be determined based on the Zip code value entered.',
    countyRequired: 'County is required to uniquely identify this address',
  },
  exposure: {
    clearAll: 'Are you sure you want to clear all existing exposure data?',
    crewError: 'Crew member (name) was deleted. Please re-select crew member',
  },
  neuro: {
    updatedByParalysis: 'Glasgow Coma Score and Motor & Sensory have been updated from this Change',
    noRTSWithoutGCS: 'Cannot calculate RTS with Initial GCS disabled.',
  },
  ccHpi: {
    incidentNotSaved: {header: 'Not saved', message: 'The motor vehicle incident is not saved yet.'},
    airbagDeployedValidationMsg: 'Airbag can either be up to 3 of the deployed options OR one of the others.',
    numberOfVehiclesInvolvedValidationMsg: '# of Vehicles Involved required. Must be numeric. Use 0 for none.',
  },
  diagnosis: {
    primaryNotPresentError: 'You did not select a primary item',
  },
  patientDemographics: {
    copyAddress: 'Use this address as patient address?',
    NameChangeAlertTitle: 'Edit or Replace Patient',
    NameChangeAlertMessage: 'Do you want to update this patient’s name, or create a new patient on this chart?',
    ReplacePatient: 'Replace Patient',
    ReplacePatientAlertMessage: 'Are you sure you want to replace this Patient?',
  },
  dl: {
    noCamera: 'Licenses are scanned with the application for phones and tablets.',
    cameraRefused: "The camera can't be opened. Please allow the application to use it.",
    ScanBarcodeOnBackOfTheLicense: 'Scan barcode on back of the license',
    ScanningError: 'Error while scanning. Please try again.',
  },
  patientSearch: {
    minimumfieldsRequirementMessage1: 'A minimum of ',
    minimumfieldsRequirementMessage2: ' fields must be entered to perform a patient search',
    importPatientDataOverWriteAlertMessage:
      'Importing this patient record will overwrite any patient information which was previously entered.  Do you wish to continue the import?',
    offlinePatientSearchUnavailableMessage:
      'Patient search is unavailable offline.  Please add new patient, or perform a search when connection is restored',
    totalSearchResultsExceedMessage1: 'Your search resulted in ',
    totalSearchResultsExceedMessage2: ' records, but we are only showing you the 1st ',
    totalSearchResultsExceedMessage3: 'records.  Please refine your search criteria as needed.',
    sharedServiceSearchResultsMessage: 'Patient data is being shared with your service',
    mergeReplacePatientSearchAlert:
      'There is existing patient data. Should your new search criteria Merge, or Replace existing patient data?',
    signaturesDeleted: "The former patient's signatures are deleted. Whoever signs for this patient must do so again.",
  },
  signature: {
    alert: {
      changeSectionWarning: {
        header: 'Clear Section',
        message: 'You have not saved this signature data, are you sure you want to change pages and clear this data?',
      },
      clearSection: {
        header: 'Clear Section',
        message: 'Are you sure you want to clear this signature section?',
      },
      section3Warning: {
        message: 'Time at Receiving must be set before you can use SECTION III - Crew  and Receiving facility Signatures',
      },
      deleteChip: {
        header: 'Delete ChipData',
        message: 'Are you sure you want to delete this signature chip?',
      },
      unsavedPhoto: {
        header: 'Photo not saved',
        message: 'You have not saved this photo, are you sure you want to change pages and delete it?',
      },
      deleteAttachment: {
        header: 'Delete Attachment',
        message: 'Are you sure you want to delete this attachment?',
      },
    },
    selectedCremMemberError: CREW_MEMBER_DELETED,
    chooseSignatureType: 'Please choose a signature type',
    multisectionPicklistHeader: 'NOTE: Only one signature section type can be attached to the PCR',
    termsAndConditionsHeaderSection: 'Read and scroll to bottom to agree to these terms',
  },
  attachments: {
    noPicture: {header: 'No picture', message: 'The picture could not be taken or read. Please try again.'},
    notSaved: 'Not saved',
    notDeleted: 'Not deleted',
    LimitOfFiveCameraAttachments: '*Limit of 5 camera attachments',
  },
  nelvSupportTicket: {
    NelvSupportTicketSubHeader: 'Please complete the below fields to submit a support ticket',
    NelvSupportTicketSuccess: 'Your support ticket has been submitted.  Your ticket number is ',
  },
  additionalAssessments: {
    none: 'No assessments yet',
    CopyAssessmentDescription: 'will start your next assessment from all the examinations made in assessment',
    deleteAssessment: {
      header: 'Delete Assessment',
      message: 'Are you sure you want to delete ',
    },
    clearBodySurvey: {
      header: 'Clear Body Survey Exams',
      message: 'Are you sure you want to clear Body Survey exams for Assessment ',
    },
    completeAssessment: {
      header: 'Complete Assessment',
      message: 'This will complete ',
    },
    deleteExam: {
      header: 'Delete Exam',
      message: 'Are you sure you want to delete ',
    },
    clearExamFindings: {
      header: 'Clear Exam Findings',
      message: 'Are you sure you want to remove the findings for ',
    },
    setDefaults: {
      header: 'Set Defaults',
      message: 'This will erase current values and substitute the default values.Do you want to continue?',
    },
    notifications: {
      clearExaminationForPresentValue: 'This will overwrite the present value of',
      clearExaminationForAbsentValue: 'This will overwrite the absent value of',
      bodyPartAdded: 'added to Exam',
      bodyPartRemoved: 'removed from Exam',
      noDefaults: 'There are no defaults present for this service',
    },
  },
  bodyAssessment: {
    ExploreAndSelectBodyPartsToBegin: 'Explore and select body parts to begin ...',
  },
  burns: {
    deleteBurns: {
      message: 'If you wish to proceed, all burn info recorded using the other method will be lost. Do you wish to proceed? ',
    },
  },
} as const;
