import { matchRequest } from '@/sentences/matchRequest';
import { executeCommandHybrid } from './hybridRouting';

test.each([
  ['Open', 'Which place? Say its name.'],
  ['Show day', 'Please specify which day you want to see'],
])('"%s" alone is asked back about', async (request, asked) => {
  const result = await executeCommandHybrid(matchRequest(request), 'online', {});
  expect(result).toMatchObject({ success: false, error: asked });
});
