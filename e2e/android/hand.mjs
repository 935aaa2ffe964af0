// A traveller's eyes and finger. Words and names count as they do in the browser.
import { words } from './words.mjs';

const REACTION_MS = 150;
const CONTROLS = words('button link tab switch checkbox radio menuitem option slider');

const isWindow = ({ view, props }) => /ModalHostView/.test(view) && props.visible !== false;
const isText = ({ view }) => /Text$|Paragraph/.test(view);
const isField = ({ view }) => /TextInput/.test(view);
const isHidden = ({ view, props }) =>
  props.display === 'none' ||
  (view === 'RNSScreen' && props.activityState === 0) ||
  (isWindow({ view, props: {} }) && props.visible === false) ||
  props['aria-hidden'] ||
  props.importantForAccessibility === 'no-hide-descendants';

/** The screens of a stack lie over each other: only the last one is seen. */
function uncovered({ view, children }) {
  if (view !== 'RNSScreenStack') return children;
  const over = (screen) => /transparent/i.test(screen.props.stackPresentation ?? '');
  const top = children.findLastIndex((screen) => !over(screen));
  return children.slice(Math.max(0, top));
}

/** What is seen of a view: all that it says, and the same of what stands in it. */
function look(node) {
  const parts = isHidden(node) ? [] : uncovered(node).map(look);
  const said = parts.map(({ text }) => text);
  if (isText(node)) return { node, parts, text: (node.props.text ?? '') + said.join('') };
  return {
    node,
    parts,
    text: isField(node) ? '' : said.filter(Boolean).join(' ').replace(/\s+/g, ' '),
  };
}
const each = (one) => [one, ...one.parts.flatMap(each)];

const says = (text, wanted) =>
  wanted instanceof RegExp
    ? wanted.test(text ?? '')
    : !!text?.toLowerCase().includes(wanted.toLowerCase());
const nameOf = ({ node, text }) => node.props.accessibilityLabel ?? text;
const isControl = ({ node: { props } }) => CONTROLS.includes(props.role ?? props.accessibilityRole);

function linesOf(one) {
  if (isControl(one)) return [`[${nameOf(one)}]`];
  return isText(one.node) ? [one.text] : one.parts.flatMap(linesOf);
}

function touch({ tag: target }, lifted) {
  const place = { pageX: 100, pageY: 100, locationX: 5, locationY: 5 };
  const one = { identifier: 0, target, ...place, timestamp: Date.now(), force: 1 };
  const down = lifted ? [] : [one];
  return { touches: down, changedTouches: [one], targetTouches: down };
}

export function createHand({ advance, emit, fabric }) {
  const screen = () => fabric.screens().map(look);
  /** A window over the app takes every touch. */
  const over = () =>
    screen()
      .flatMap(each)
      .findLast(({ node }) => isWindow(node));
  const inReach = () => [over() ?? screen()].flat().flatMap(each);
  function controls(name) {
    const all = inReach().filter(isControl);
    if (name instanceof RegExp) return all.filter((one) => name.test(nameOf(one)));
    const exact = all.filter((one) => nameOf(one) === name);
    if (exact.length) return exact;
    // Its name may go on with whatever else stands on it.
    const rest = /^($|([,:.]| ·)\s)/;
    return all.filter((one) => {
      const own = nameOf(one);
      return own.startsWith(name) && rest.test(own.slice(name.length));
    });
  }
  /** The smallest part of the screen that says so. */
  const find = (wanted) =>
    screen()
      .flatMap(each)
      .findLast(
        ({ node, text }) => says(text, wanted) || says(node.props.accessibilityLabel, wanted),
      );
  let typed = 0;

  return {
    /** The texts in reach, and the names of its controls in brackets. */
    shown: () => [over() ?? screen()].flat().flatMap(linesOf).join('\n'),
    sees: (wanted) => !!find(wanted),
    seesNo: (wanted) => !find(wanted),
    read: (wanted) => find(wanted)?.text,
    seesKeptPicture: () =>
      screen()
        .flatMap(each)
        .some(({ node }) => fabric.pictureOf(node)?.startsWith('file:')),
    /** Whether it could be pressed: while one screen gives way to another, both may have it. */
    async press(name, { isFirst = false, until } = {}) {
      if (!controls(name).length) return false;
      // No finger is faster, and by then something else may stand there.
      await advance(REACTION_MS);
      const found = controls(name);
      const [{ node } = {}] = found;
      if (!node || node.props.accessibilityState?.disabled) return false;
      if (found.length > 1 && !isFirst) return false;
      fabric.send(node, 'topTouchStart', touch(node));
      await advance(0);
      for (let tries = 0; until && !find(until) && tries < 10; tries += 1) await advance(500);
      fabric.send(node, 'topTouchEnd', touch(node, true));
      return !until || !!find(until);
    },
    back() {
      const window = over();
      if (window) fabric.send(window.node, 'topRequestClose');
      else emit('hardwareBackPress', null);
    },
    type(label, text) {
      const field = inReach().find(
        ({ node }) =>
          isField(node) &&
          (says(node.props.accessibilityLabel, label) || says(node.props.placeholder, label)),
      );
      if (!field) return false;
      fabric.send(field.node, 'topFocus');
      fabric.send(field.node, 'topChange', { text, eventCount: (typed += 1) });
      return true;
    },
  };
}
