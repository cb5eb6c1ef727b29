/** The deployment's settings, read once at start from `assets/settings.json`. Injected as a service. */
export abstract class AppEnvironment {
  declare readonly ulorApiUrl: string;
  declare readonly API_URL: string;
  declare readonly ulorApiUrlWeb: string;
  declare readonly ulorLoginUrl: string;
  declare readonly ulorApiUrl3: string;
  declare readonly ulor4Django: string;
  declare readonly QV_API_URL: string;
  declare readonly zarpApiUrl: string;
  declare readonly awsApiUrl: string;
  declare readonly awsApiUrlNew: string;
  declare readonly awsApiUrlQV: string;
  declare readonly teachattendUrl: string;
  declare readonly readingFileApi: string;
  declare readonly ImgUrl: string;
  declare readonly qv_app_setting_fa_b: string;
  declare readonly BaseLineJSONLive: string;
  declare readonly FormativeJSONLive: string;
  declare readonly loginKey: string;
  declare readonly authorization: string;
  declare readonly zarpAuthorization: string;
  /** Under which the text of the acknowledgement is registered with the SMS provider. */
  declare readonly grievanceSmsTemplateId: string;
  declare readonly awsApiKey: string;

  declare readonly dataCdnUrl: string;
  declare readonly resourceCdnUrl: string;
  declare readonly graphqlUrls: Record<GraphqlEndpoint, string>;
  declare readonly presignUrl: string;
  declare readonly readUrl: string;
  declare readonly uploadsBucket: string;
  declare readonly contentBucket: string;
  declare readonly uploadsPublicUrl: string;
  /** The folder of the uploads bucket for the documents of relief applications. */
  declare readonly reliefFolder: string;
  declare readonly QVGapiUrl: string;
  declare readonly QVGapiKey: string;
  /** Pictures on the printed reports. */
  declare readonly stateLogoUrl: string;
  declare readonly missionLogoUrl: string;
  /** Who issues the bus passes, as its forms name it. */
  declare readonly busCorporation: { name: string; shortName: string; city: string };
  /** Where the videos of the art course lie, and the film of the sample page. */
  declare readonly artVideoUrl: string;
  declare readonly artSampleUrl: string;
  declare readonly storePageUrl: string;
  declare readonly posterLinkUrl: string;
  declare readonly languageSiteUrl: string;
  declare readonly messagingGroupUrl: string;
  declare readonly courseVideoUrls: readonly string[];
  /** What a browser reports as the installed version; a phone knows its own. */
  declare readonly appVersion: string;
}

export type GraphqlEndpoint =
  | 'default'
  | 'endpoint2'
  | 'endpoint3'
  | 'endpoint4'
  | 'endpoint5'
  | 'endpoint7'
  | 'endpoint9'
  | 'saveAttendanceDetails';
