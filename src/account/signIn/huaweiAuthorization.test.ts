/*
 * Pins down how the Huawei request address is built and how its answer is read, broken input
 * included.
 */
import { huaweiAddress, parseQueryParams, readHuaweiAnswer } from './huaweiAuthorization';

const redirect = 'mobile://huawei-auth';
const read = (query: string) => readHuaweiAnswer(`${redirect}?${query}`, 'mine');

test('only the answer to this request gives a code', () => {
  // `%2B` is decoded while a bare `+` stays a plus instead of becoming a space, and what follows
  // `#` does not count.
  expect(read('code=a%2Bb+c&state=mine#x&code=other')).toBe('a+b+c');
  // A refusal by the user gives null instead of an error, even without a state.
  expect(read('error=access_denied')).toBeNull();
  expect(() => read('code=abc&state=older')).toThrow('could not be verified');
  expect(() => read('code=abc')).toThrow('could not be verified');
  expect(() => read('state=mine')).toThrow('No authorization code received from Huawei');
  expect(() => read('error=server_error&error_description=Try%20later')).toThrow('Try later');
  expect(() => read('error=server_error')).toThrow('Authorization denied');
});

test('parameters that are malformed do no harm', () => {
  // A pair without a name is dropped, `a` without a value is empty, the broken escape does not
  // reach the result, and only the first `=` splits.
  expect(parseQueryParams(`${redirect}?&=x&a&b=%E0%A4%A&b=2=3`)).toEqual({ a: '', b: '2=3' });
  expect(parseQueryParams(`${redirect}#?code=1`)).toEqual({});
});

test('the request survives values with signs of their own', () => {
  const address = new URL(huaweiAddress({ clientId: 'a&b=c', redirect, state: 's' }));
  // Unescaped, `a&b=c` would fall apart into two parameters.
  expect(Object.fromEntries(address.searchParams)).toMatchObject({
    client_id: 'a&b=c',
    redirect_uri: redirect,
    state: 's',
  });
});
