// One of the workers of tools/learnOrders.mjs: it reads its share of the examples, and writes it down for learn.py.
import { parentPort, workerData } from 'node:worker_threads';
import * as tsx from 'tsx/cjs/api';

const { shareOfExamples, writeExamples } = tsx.require('./allExamples.ts', import.meta.url);
const { folder, number, shares } = workerData;
const { examples, lost } = shareOfExamples(number, shares);
writeExamples(folder, number, examples);
parentPort.postMessage({ count: examples.length, lost });
