/*
 * Builds the version texts from the constants below. With the present values,
 * formatVersionLine('Version', 'Build') gives "Version: 11.0 - Build: 11.0.3307 master".
 */
import {settings} from './settings';

const BUILD_VERSION = {clientVersion: '11.0', major: '11', minor: '0', build: '3307', branch: 'master'};

export const getClientVersion = () => BUILD_VERSION.clientVersion || settings.LOCAL_DEV_VERSION || 'Error: Version Not Set';
export const formatVersionLineWithoutBranch = (version: string, build: string) =>
  `${version}: ${getClientVersion()} - ${build}: ${BUILD_VERSION.major}.${BUILD_VERSION.minor}.${BUILD_VERSION.build}`;
export const formatVersionLine = (version: string, build: string) =>
  `${formatVersionLineWithoutBranch(version, build)} ${BUILD_VERSION.branch}`;
