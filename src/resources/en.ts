/** Every text that a screen shows, by feature and field. Pieces of a sentence keep the blanks at their ends. */
export const en = {
  common: {
    NotImplemented: 'Not Implemented!',
    NoSearchResults: 'No Results Found For ',
    NoRecordsFound: 'No Records Found',
    NotAvailable: 'Not Available',
    DescriptionIsRequired: 'Description is required',
    morvixVYN: 'Morvix Vyn',
    Common: 'Common',
    AtoZ: 'A-Z',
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
      Clear: 'Clear',
    },
  },
  vitals: {
    advanced: {
      form: {
        Glucose_High: 'Low',
      },
    },
    details: {
      dateTimeToast: 'Procedure times associated with this vital have been updated',
      ptaToast: 'PTA status for procedures associated with this vital have been updated',
      form: {
        AssessedByError: 'Crew member(name) is deleted, kindly select new one from the picklist',
      },
    },
  },
  timeline: {
    Summary: 'Summary',
    deleteWarning: 'Deleting these vitals will delete associated actions as well. Do you wish to continue?',
    actions: 'Actions',
    Events: 'Events',
    tapToView: 'Tap each icon to view the source',
    SetEventTime: 'Set Event Time',
    ModifyEventTime: 'Modify Event Time',
  },
  serviceSelection: {
    service: 'Select your service',
    noServiceError: 'Services cannot be found for your user. Please contact your administrator',
  },
  shift: {
    ShiftStartup: 'Shift Startup',
    ShiftDetails: 'Shift Details',
    details: {
      form: {
        Shift: 'Shift',
        Base: 'Base',
        StaffingLevel: 'Staffing Level',
        Unit: 'Unit',
        UnitEquipment: 'Unit Equipment',
        PrimaryMonitor: 'Primary Monitor',
      },
    },
    SwipeToDelete: 'Swipe To Delete',
    crewDetails: {
      form: {
        CrewMember: 'Crew Member',
        Role: 'Role',
      },
      buttons: {
        AddCrewMember: 'Add Crew Member',
      },
    },
  },
  login: {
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
      versionRunningLocally: 'Version running locally',
    },
  },
  home: {
    closingChart: 'Closing chart...',
    ShiftSetupComplete: 'Shift Setup Complete',
    FilterByStatus: 'Filter by Status',
    status: {
      Incomplete: 'Incomplete',
      Complete: 'Complete',
      NeedsReview: 'Needs Review',
    },
  },
  fullChart: {
    failedUpgradePCRMsg: 'Failed to upgrade to the latest version of PCR. Contact customer support.',
    featureWorksInPortraitMode: 'This feature works best in portrait mode. Please rotate your device for optimal viewing.',
    chartSuccessfullySubmitted: 'WARNING: This PCR has been successfully uploaded to Morvix, and has been removed from this device.',
    PatientCareReport: 'Patient Care Report',
    details: {
      Timeline: 'Timeline',
      VitalSignsAndInterventions: 'Vital signs and interventions',
      CadImport: 'CAD Import',
      DispatchPatientAndReceivingInfo: 'Dispatch, patient, and receiving info',
    },
    Dispatch: 'DISPATCH',
    Patient: 'PATIENT',
    dispatch: {
      TripInformation: 'Trip Information',
      PriorityNatureAndDisposition: 'Priority, dispatched as, and disposition',
      PickupAddress: 'Pickup Address',
      LocationAndDetailsOfPatientScene: 'Location and details of patient scene',
      SceneDescription: 'Scene Description',
      DetailsOfSceneAndOtherRespondingAgencies: 'Details of scene, and responding agencies',
      DestinationAddress: 'Destination Address',
      LocationAndDetailsOfReceivingFacility: 'Location and details of receiving facility',
      FactorsAffectingCare: 'Factors Affecting Care',
      DispatchResponseAndOtherFactors: 'Dispatch, response, and other factors',
      Exposure: 'Exposure',
      ExposureDetailsProtectiveEquipment: 'Exposure details, protective equipment',
    },
    patient: {
      PatientInformation: 'Patient Information',
      AddressAllergiesCurrentMedsAndRelativeInfo: 'Address, allergies, current meds and relative info',
      Billing: 'Billing',
      InsuranceCMSAndOtherPaymentDetails: 'Insurance, CMS and other payment details',
      CCHPI: 'CC, HPI',
      ComplaintsHistoryAndOtherDetails: 'Complaints, history, and other details',
      initialAssessment: {
        InitialAssessment: 'Initial Assessment',
        InitialAssessmentDetails: 'Neuro, airway, respiratory and cardio',
      },
      additionalAssessments: {
        AdditionalAssessments: 'Additional Assessments',
        AdditionalAssessmentsSubHeader: 'Skin conditions, trauma, burns, heart...',
      },
      Narrative: 'Narrative',
      TreatmentAssessmentAndCOCDetails: 'Treatment assessment and COC details',
    },
  },
  procedure: {
    header: {
      AssessedByError: 'Crew member(name) is deleted, kindly select new one from the picklist',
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
    Failure: 'PCR Upload failure. Please correct all errors in order to successfully upload this chart.',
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
    done: 'Done',
  },
  rules: {
    loading: 'Loading Validation Rules...',
    pleaseAddressTheFollowing: 'Please address the following:',
  },
} as const;
