// Loaded into every program that a command starts: a command that is killed can't stop them itself.
import { endWith } from './endWith.mjs';

endWith(process.ppid);
