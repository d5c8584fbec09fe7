/** Every text that a screen shows, by feature and field. Pieces of a sentence keep the blanks at their ends. */
export const en = {
  common: {
    NotImplemented: 'Not Implemented!',
    NoSearchResults: 'No Results Found For ',
    NoRecordsFound: 'No Records Found',
    NotAvailable: 'Not Available',
    TimeLastWellKnown: 'Time Last Well Known',
    Unknown: 'Unknown',
    DescriptionIsRequired: 'Description is required',
    morvixVYN: 'Morvix Vyn',
    Comments: 'Comments',
    Common: 'Common',
    AtoZ: 'A-Z',
    ChartSummary: 'Chart Summary',
    PCRDetails: 'PCR Details',
    HelpGuide: 'Help Guide',
    buttons: {
      Help: 'Help Guide',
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
    },
  },
  vitals: {
    Vitals: 'Vitals',
    header: 'Add Patient vitals and other details',
    useLastVitals: 'Use last vitals',
    details: {
      dateTimeToast: 'Procedure times associated with this vital have been updated',
      ptaToast: 'PTA status for procedures associated with this vital have been updated',
      form: {
        Assessment: 'Assessment',
        AssessedBy: 'Assessed by',
        AssessedByError: 'Crew member(name) is deleted, kindly select new one from the picklist',
        Comments: 'Comments',
      },
    },
    basic: {
      form: {
        SystolicBP: 'Systolic BP',
        DiastolicBP: 'Diastolic BP',
        Method: 'Method',
        MAP: 'MAP',
        HeartRate: 'Heart Rate',
        RespiratoryRate: 'Respiratory Rate',
        Effort: 'Effort',
        SPO2: 'SPO2',
        RoomAir: 'Room Air',
        Rhythm: 'Rhythm',
        Regularity: 'Regularity',
        ECGType: 'ECG Type',
      },
    },
    advanced: {
      header: 'Add Advanced Vitals',
      form: {
        Temperature: 'Temperature',
        C: 'C',
        F: 'F',
        TemperatureMethod: 'Temperature Method',
        ETCO2: 'ETCO2',
        etcO2Type: 'ETCO2 Type',
        spCO: 'SpCO',
        spMet: 'SpMet',
        RTS: 'RTS',
        Glucose: 'Glucose',
        Glucose_Low: 'Low',
        Glucose_High: 'High',
        LevelofConsciousness: 'Level of Consciousness',
        PainScale: 'Pain Scale',
        StrokeScale: 'Stroke Scale',
        Protocol: 'Protocol',
      },
    },
    gsc: {
      header: 'Glasgow Coma Scale',
      form: {
        EyeOpeningResponse: 'Eye Opening Response',
        VerbalResponse: 'Verbal Response',
        MotorResponse: 'Motor Response',
        Total: 'Total',
      },
    },
  },
  timeline: {
    Summary: 'Summary',
    Timeline: 'Timeline',
    addVitals: 'Add Vitals',
    addAction: 'Add Action',
    deleteWarning: 'Deleting these vitals will delete associated actions as well. Do you wish to continue?',
    actions: 'Actions',
    Events: 'Events',
    tapToView: 'Tap each icon to view the source',
    SetEventTime: 'Set Event Time',
    ModifyEventTime: 'Modify Event Time',
  },
  times: {
    pageTitle: 'Times',
    dispatchTimes: 'Dispatch Times',
    tapToAddTime: 'Tap to add time',
    addCurrentTime: 'Add current time',
    tapToAddDate: 'Tap to add date',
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
      dateTime: 'Date & Time',
      assessedBy: 'Performed By',
      AssessedByError: 'Crew member(name) is deleted, kindly select new one from the picklist',
      attempts: 'Attempts',
      successfulAttempt: 'Successful',
      pta: 'Mark as PTA',
    },
    footer: {
      procedureComplications: 'Procedure Complications',
      response: 'Response',
      authorization: 'Authorization',
      comments: 'Comments',
    },
  },
  quickActions: {
    actions: 'Actions',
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
  respiratory: {
    TempCelcius: 'C°',
    TempFahrenheit: 'F°',
  },
  pnnv: {
    cannotComplete: 'Cannot Complete',
    done: 'Done',
  },
  rules: {
    loading: 'Loading Validation Rules...',
    pleaseAddressTheFollowing: 'Please address the following:',
  },
  addMedicationAdministered: {
    PerformedByError: 'Crew member(name) is deleted, kindly select new one from the picklist',
  },
  pnMedication: {
    assessedByError: 'Crew member(name) is deleted, kindly select new one from the picklist',
  },
  ekg: {
    noResultsFound: 'No results for chosen filters',
    previewUnavailable: 'Preview unavailable for report',
  },
  exposure: {
    crewError: 'Crew member (name) was deleted. Please re-select crew member',
  },
  ccHpi: {
    airbagDeployedValidationMsg: 'Airbag can either be up to 3 of the deployed options OR one of the others.',
    numberOfVehiclesInvolvedValidationMsg: '# of Vehicles Involved required. Must be numeric. Use 0 for none.',
  },
  immunization: {
    immunizationTypeRequired: 'Immunization type is required',
  },
  diagnosis: {
    primaryNotPresentError: 'You did not select a primary item',
  },
  patientDemographics: {
    NameChangeAlertTitle: 'Edit or Replace Patient',
    NameChangeConfirmationAlertTitle: 'Retain Patient Name',
    NameChangeAlertMessage: 'Do you want to update this patient’s name, or create a new patient on this chart?',
    ReplacePatientAlertMessage: 'Are you sure you want to replace this Patient?',
  },
  dl: {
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
  },
  signature: {
    only1SectionCanBeSavedToAPatientCareReport: 'Only 1 section can be saved to a patient care report',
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
      leavePageWarning: {
        header: 'Leave page without saving',
        message: 'You have not saved this signature data, are you sure you want to change pages?',
      },
      deleteAttachment: {
        header: 'Delete Attachment',
        message: 'Are you sure you want to delete this attachment?',
      },
    },
    selectedCremMemberError: 'Crew member(name) is deleted, kindly select new one from the picklist',
    chooseSignatureType: 'Please choose a signature type',
    multisectionPicklistHeader: 'NOTE: Only one signature section type can be attached to the PCR',
    termsAndConditionsHeaderSection: 'Read and scroll to bottom to agree to these terms',
  },
  attachments: {
    LimitOfFiveCameraAttachments: '*Limit of 5 camera attachments',
  },
  nelvSupportTicket: {
    NelvSupportTicket: 'Nelv Support Ticket',
    NelvSupportTicketSubHeader: 'Please complete the below fields to submit a support ticket',
    CreateNelvSupportTicket: 'Create Support Ticket',
    NelvSupportTicketSuccess: 'Your support ticket has been submitted.  Your ticket number is ',
  },
  additionalAssessments: {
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
    clearExamLocation: {
      header: 'Clear Exam Findings',
      message: 'Are you sure you want to remove the findings for ',
    },
    setDefaults: {
      header: 'Set Defaults',
      message: 'This will erase current values and substitute the default values.Do you want to continue?',
    },
    goBack: {
      header: 'Back',
      message: 'You have not saved your assessment. Are you sure you want to go back?',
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
