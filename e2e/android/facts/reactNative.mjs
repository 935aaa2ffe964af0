// React Native's modules and views: what their specifications say, or else annotations in the sources.
import { createRequire } from 'node:module';
import { join } from 'node:path';
import {
  isList,
  listsIn,
  partsOf,
  readerOfTexts,
  statementsIn,
  textsUnder,
  typesOf,
} from './source.mjs';

/** A specification's type: `String` for a StringTypeAnnotation. */
function typeOf({ type, name, options, typeAnnotation }) {
  if (type === 'NullableTypeAnnotation') return `${typeOf(typeAnnotation)}?`;
  if (type === 'StringEnumTypeAnnotation') return `Words<${options}>`;
  return type === 'ReservedPropTypeAnnotation' ? name : type.replace('TypeAnnotation', '');
}

function specified({ methods, eventEmitters }) {
  const about = ({ name, typeAnnotation }) => {
    // That of an optional method stands within another.
    const { params, returnTypeAnnotation } = typeAnnotation.typeAnnotation ?? typeAnnotation;
    const types = params.map((one) => typeOf(one.typeAnnotation) + (one.optional ? '?' : ''));
    return [name, { types, isAsync: typeOf(returnTypeAnnotation) === 'Promise' }];
  };
  return {
    methods: Object.fromEntries(methods.map(about)),
    events: eventEmitters.map(({ name }) => name),
  };
}

/** The functions with an annotation: `@Annotation(about) fun name(parameters)`. */
const annotated = (lists, words) =>
  lists
    .flatMap((list) => statementsIn(list, words))
    .map(([, ...rest]) => {
      // Brackets may also belong to an annotation.
      const at = rest.findIndex(
        (one, i) => i > 0 && isList('(')(one) && !rest[i - 1].startsWith('@'),
      );
      const about = isList('(')(rest[0]) ? partsOf(rest[0]) : [];
      return { about, name: rest[at - 1], types: typesOf(rest[at]) };
    });

/** What a class calls itself: `fun getName() = NAME`, or `String getName() { return NAME; }`. */
function nameIn([file], textsOf) {
  const tokens = file.flat(Infinity);
  const at = tokens.findIndex((one, i) => one === 'getName' && /fun|String/.test(tokens[i - 1]));
  const says = tokens.findIndex((one, i) => i > at && /^(=|return|;)$/.test(one));
  return at < 0 || tokens[says] === ';' ? undefined : textsOf([tokens[says + 1]])[0];
}

/** A module without a specification: `@ReactMethod fun name(value: Type, promise: Promise)`. */
function marked(file) {
  const methods = annotated(file, /^@ReactMethod$/).map(({ name, types }) => {
    const isAsync = /^Promise/.test(types.at(-1));
    return [name, { types: isAsync ? types.slice(0, -1) : types, isAsync }];
  });
  return { methods: Object.fromEntries(methods), events: [] };
}

/** What React Native's own views take: `@ReactProp(name = "opacity") fun set(view: View, value: Float)`. */
function viewProps(java) {
  const shared = textsUnder(java, /(ViewProps|GroupHelper)\.kt$/).flatMap(listsIn);
  const views = {};
  for (const file of textsUnder(java, /Manager\.(kt|java)$/).map(listsIn)) {
    const textsOf = readerOfTexts([...file, ...shared]);
    // What has no name is a base of the others.
    const props = (views[nameIn(file, textsOf) ?? 'RCTView'] ??= {});
    for (const { about, types } of annotated(file, /^@ReactProp(Group)?$/)) {
      const { name, names, customType } = Object.fromEntries(
        about.map(([key, , ...value]) => [key, value]),
      );
      const type = customType?.[0] === '"Color"' ? 'ColorPrimitive' : types.at(-1);
      for (const prop of textsOf(name ?? names)) props[prop] = type;
    }
  }
  return views;
}

/** `libraries` are folders: of their sources, and of their specifications if they have some. */
export function reactNativeFacts(own, libraries) {
  const java = join(own, 'ReactAndroid/src/main/java');
  const codegen = '@react-native/codegen/lib/cli/combine/combine-js-to-schema';
  const { combineSchemasInFileList } = createRequire(join(own, 'package.json'))(codegen);

  const modules = {};
  const views = viewProps(join(java, 'com/facebook/react'));
  for (const { specs, sources } of [{ specs: join(own, 'src'), sources: java }, ...libraries]) {
    const texts = textsUnder(sources);
    if (!specs) {
      for (const file of texts.filter((text) => text.includes('@ReactMethod')).map(listsIn)) {
        const name = nameIn(file, readerOfTexts(file));
        if (name) modules[name] = marked(file);
      }
      continue;
    }
    const schema = Object.entries(combineSchemasInFileList([specs], 'android').modules);
    for (const [name, { moduleName, spec, components = {} }] of schema) {
      // Some are only for other platforms: nothing in Kotlin or Java fulfils them.
      if (/Cxx$/.test(moduleName) || texts.some((text) => text.includes(`${name}Spec`))) {
        modules[moduleName] = specified(spec);
      }
      for (const [view, about] of Object.entries(components)) {
        if (about.excludedPlatforms?.includes('android')) continue;
        const props = about.props.map((prop) => [prop.name, typeOf(prop.typeAnnotation)]);
        const title = about.paperComponentName ?? view;
        views[title] = { ...views[title], ...Object.fromEntries(props) };
      }
    }
  }
  return { modules, views };
}
