// The tree of views that React Native builds, with its events. Nothing is drawn or measured.
import { state } from './state.mjs';

export const WINDOW = { width: 411, height: 914, scale: 2.625, fontScale: 1, densityDpi: 420 };
export const INSETS = { top: 24, right: 0, bottom: 16, left: 0 };
/** They exist only in C++, which draws them as parts of a text. */
const PARTS_OF_TEXTS = ['RCTRawText', 'RCTVirtualText'];
const PRIORITIES = {
  unstable_DefaultEventPriority: 0,
  unstable_DiscreteEventPriority: 1,
  unstable_ContinuousEventPriority: 2,
  unstable_IdleEventPriority: 3,
};

/**
 * Gives `topLayout` 0, `topScroll` 2 and `topPress` 1: whatever is neither layout nor movement
 * counts as a single deliberate event.
 */
function priorityOf(event) {
  if (/Layout$/.test(event)) return PRIORITIES.unstable_DefaultEventPriority;
  return /(Scroll|Move)$/.test(event)
    ? PRIORITIES.unstable_ContinuousEventPriority
    : PRIORITIES.unstable_DiscreteEventPriority;
}

/**
 * Visits a parent before its children, and these in order, so `greetAll` sends the outer view's
 * events first.
 */
function each(node, visit) {
  visit(node);
  for (const child of node.children) each(child, visit);
}

/** A size that the style names, or a guess. */
function frame(node) {
  const { width, height } = node?.props ?? {};
  const guess = /Text/.test(node?.view ?? '') ? 20 : 600;
  return [
    0,
    0,
    typeof width === 'number' ? width : WINDOW.width,
    typeof height === 'number' ? height : guess,
  ];
}

/**
 * React builds nodes through `manager` and hands a finished tree to `completeRoot`. That sets off
 * `greetAll`, whose events go through `send` to the handler React registered, and may lead to the
 * next tree.
 */
export function createFabric({ views, tell, check, loadPicture, later }) {
  const known = new Set([...PARTS_OF_TEXTS, ...views]);
  const roots = new Map();
  let handler = () => {};
  let priority = 0;

  function send(node, type, payload = {}) {
    // React asks for the priority through `unstable_getCurrentEventPriority` while the handler
    // runs. It has to fall back to 0 even if the handler throws, or later updates would be ranked
    // by an event long past.
    priority = priorityOf(type);
    try {
      handler(node?.instance ?? null, type, {
        ...payload,
        target: node?.tag,
        timeStamp: Date.now(),
      });
    } finally {
      priority = 0;
    }
  }

  /** Pictures are read from files or over the network, and tell how that went. */
  const pictures = new Map();
  // Unlike `pictures`, which notes an address as soon as it is asked for, this one fills only on
  // success. A failed picture therefore is not tried again until the view gets another address.
  const loaded = new Map();
  function showPicture(node) {
    const [source] = node.props.source;
    if (!source?.uri || pictures.get(node.tag) === source.uri) return;
    pictures.set(node.tag, source.uri);
    const about = {
      url: source.uri,
      width: 800,
      height: 600,
      mediaType: 'image/jpeg',
      isAnimated: false,
    };
    loadPicture(source).then(
      () => {
        loaded.set(node.tag, source.uri);
        send(node, 'topLoad', { cacheType: 'none', source: about });
      },
      (error) => {
        // Cut short because an address may carry a whole picture as `data:`.
        tell('picture', `${source.uri.slice(0, 140)}: ${error.message}`);
        send(node, 'topError', { error: error.message });
      },
    );
  }

  /** What native views tell as soon as they are there. */
  const loadMap = (node) => {
    send(node, 'topDidFinishLoadingStyle');
    send(node, 'topDidFinishLoadingMap');
  };
  const FIRST = {
    RNCSafeAreaProvider(node) {
      const whole = { x: 0, y: 0, width: WINDOW.width, height: WINDOW.height };
      send(node, 'topInsetsChange', { insets: INSETS, frame: whole });
    },
    MLRNMapView: loadMap,
    MLRNAndroidTextureMapView: loadMap,
  };
  const met = new Set();
  function greet(node) {
    // Stands before the check of `met`, since a view already greeted may be given another picture.
    if (/ExpoImage$/.test(node.view) && node.props.source?.length) showPicture(node);
    // Clones keep their tag, so a view gets its first events once and not with each new tree.
    if (met.has(node.tag)) return;
    met.add(node.tag);
    FIRST[node.view]?.(node);
    if (!node.props.onLayout) return;
    const [x, y, width, height] = frame(node);
    send(node, 'topLayout', { layout: { x, y, width, height } });
  }
  let greets = false;
  function greetAll() {
    // Several trees completed before `later` calls back share one walk. The flag is lowered before
    // the walk, so a tree that the events bring about gets a walk of its own.
    if (greets) return;
    greets = true;
    later(() => {
      greets = false;
      for (const screen of screens()) each(screen, greet);
    });
  }

  function merged(node, props) {
    if (node.view) check(node.view, props ?? {});
    const next = { ...node.props, ...props };
    // Null takes a prop away: `{ a: 1, b: 2 }` with `{ a: null }` becomes `{ b: 2 }`. An undefined
    // value stays as a key.
    for (const key of Object.keys(next)) if (next[key] === null) delete next[key];
    return next;
  }
  /** JavaScript holds nodes without seeing into them. */
  const handle = (node) => {
    const object = {};
    state.set(object, node);
    return object;
  };
  // Takes a handle or a node itself. Nodes from `screens` are bare, while those that React passes
  // are handles.
  const at = (object) => state.get(object) ?? object;
  // A shallow copy with a new handle. Tag and instance stay, so the copy counts as the same view,
  // and what `changes` does not name is shared with the earlier node.
  const clone = (object, changes) => handle({ ...at(object), ...changes });
  const listOf = (children) => (children ?? []).map(at);
  const measure = (object, done) => {
    const [x, y, width, height] = frame(at(object));
    // With no layout every view lies at 0, 0, so the place within the parent and the place on the
    // page are the same.
    done(x, y, width, height, x, y);
  };
  const measureInWindow = (object, done) => done(...frame(at(object)));
  const getBoundingClientRect = (object) => frame(at(object));
  /** Null for a view that is gone. */
  function findShadowNodeByTag_DEPRECATED(tag) {
    let found = null;
    for (const screen of screens())
      each(screen, (node) => {
        if (node.tag === tag) found = handle(node);
      });
    return found;
  }
  // Writes into the node as it stands, without a new tree. Neither `check` nor the removal of
  // nulls in `merged` takes part.
  const setNativeProps = (object, props) => void Object.assign(at(object).props, props);

  const manager = {
    createNode(tag, view, rootTag, props, instance) {
      // An unknown view is reported but still made, so the rest of the tree can be built.
      if (!known.has(view)) tell('VIEW', `the phone has no view named ${view}`);
      const node = { tag, view, rootTag, props: {}, instance, children: [] };
      // `merged` needs the view's name for its check, so the node exists with empty props first.
      return handle({ ...node, props: merged(node, props) });
    },
    cloneNode: (node) => clone(node, {}),
    cloneNodeWithNewChildren: (node, children) => clone(node, { children: listOf(children) }),
    cloneNodeWithNewProps: (node, props) => clone(node, { props: merged(at(node), props) }),
    cloneNodeWithNewChildrenAndProps: (node, props, children) =>
      clone(node, { props: merged(at(node), props), children: listOf(children) }),
    createChildSet: () => [],
    appendChild(parent, child) {
      at(parent).children.push(at(child));
      return parent;
    },
    appendChildToSet: (set, child) => void set.push(at(child)),
    completeRoot(rootTag, set) {
      // The new set replaces the root's former one whole. Views missing from it are no longer
      // found by `screens` or by tag.
      roots.set(rootTag, set);
      greetAll();
    },
    registerEventHandler: (fn) => void (handler = fn),
    measure,
    measureInWindow,
    // Measures as if from the window: `other` is not looked at, and `fail` is not called.
    measureLayout: (node, other, fail, done) => done(...frame(at(node))),
    getBoundingClientRect,
    getRelativeLayoutMetrics: getBoundingClientRect,
    findShadowNodeByTag_DEPRECATED,
    sendAccessibilityEvent() {},
    setNativeProps,
    dispatchCommand() {},
    setIsJSResponder() {},
    ...PRIORITIES,
    unstable_getCurrentEventPriority: () => priority,
  };
  /** React Native's elements ask here what they would ask a document. */
  const dom = {
    linkRootNode: (tag) => ({ tag }),
    getBoundingClientRect,
    measure,
    measureInWindow,
    setNativeProps,
  };

  const screens = () => [...roots.values()].flat();
  // Animated values are kept beside the props, so props that React sends later do not overwrite
  // them. Clones made afterwards share the same object.
  const animate = (node, props) => void Object.assign((at(node).animated ??= {}), props);
  /** The address of the picture that a view shows. */
  const pictureOf = ({ tag }) => loaded.get(tag);
  return { animate, manager, dom, known, pictureOf, screens, send };
}
