import type {MaskOperation, Operation} from './client';
import {IGNORE_LOG_ENTRY} from './consoleCapture';
import {type Parts, type Sanitizer, sanitizeVariable, shouldSanitize} from './sanitizers';

/** The service learns that masking has failed. What it failed on may be a patient's, and stays on the device. */
function warn(text: string, ...details: readonly unknown[]) {
  console.warn(text);
  console.warn({[IGNORE_LOG_ENTRY]: true}, ...details);
}

function getOperationHeaderValue({headers}: Operation, name: string): string | undefined {
  const found = Object.entries(headers ?? {}).find(([key, value]) => key.toLowerCase() === name && value);
  return found && String(found[1]);
}

/** A parameter whose name is masked comes out once. */
function searchParamsSanitizer(node: Sanitizer, parameters: URLSearchParams): URLSearchParams {
  if (node.disabled) return parameters;
  const masked = new URLSearchParams(parameters);
  for (const [name, value] of parameters) if (shouldSanitize(node, name, value)) masked.set(name, node.replaceWith);
  return masked;
}

/** An address on the page's own site with its query masked; one that can't be read comes back without its query. */
export function urlSanitizer(node: Sanitizer, address: string, quiet = false): string {
  if (node.disabled) return address;
  try {
    const url = new URL(address, location.origin);
    const masked = searchParamsSanitizer(node.children.networkURLQueryParams ?? node, url.searchParams);
    for (const [name, value] of masked) url.searchParams.set(name, value);
    return url.href;
  } catch (error) {
    if (!quiet) warn('failure, in the urlSanitizer', error, node, address);
    return address.replace(/[?#].*/s, '');
  }
}

function maskedJson(node: Sanitizer, body: string, operation: Operation): string {
  try {
    const value: unknown = JSON.parse(body);
    return typeof value === 'object' && value ? JSON.stringify(sanitizeVariable(node, value)) : body;
  } catch (error) {
    warn('failure, in the networkSanitizer / json body', error, node, operation);
    return node.replaceWith;
  }
}

/** Masks a recorded request or response in place. What can't be masked is left out. */
export const networkSanitizer =
  (node: Sanitizer): MaskOperation =>
  operation => {
    if (node.disabled) return operation;
    const {networkBodyJson, networkBodyApplicationXWWWFormUrlEncoded, networkHeaders, networkURL} = node.children as Parts;
    try {
      const kind = getOperationHeaderValue(operation, 'content-type')?.toLowerCase() ?? '';
      const {body} = operation;
      if (body && kind.includes('application/json')) operation.body = maskedJson(networkBodyJson, body, operation);
      else if (body && kind.includes('application/x-www-form-urlencoded'))
        operation.body = String(searchParamsSanitizer(networkBodyApplicationXWWWFormUrlEncoded, new URLSearchParams(body)));
      operation.headers = sanitizeVariable(networkHeaders, operation.headers) as Operation['headers'];
      if (operation.url !== undefined) operation.url = urlSanitizer(networkURL, operation.url);
      return operation;
    } catch (error) {
      warn('failure, in the networkSanitizer', error, node, operation);
      return {};
    }
  };
