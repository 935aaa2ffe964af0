"""Makes more of the examples.

People tell things beside their wishes, have several at once, and go on from what they said before.
"""
from lessons import fits


def moved(steps, by, since=0):
    """The steps, after so many words were put before the one at `since`."""
    return [step + by if isinstance(step, int) and step >= since else step for step in steps]


def is_short(example, words):
    return not example['start'] and len(example['words']) < words


def is_wish(example):
    return is_short(example, 22) and example['steps'] and example['steps'][0] not in ('ask', 'undo')


def only_tells(example):
    is_question = any(what == '??' for what, _ in example['words'])
    return is_short(example, 16) and not example['steps'] and not is_question


def strange_words(examples):
    """Those that no list knows, and that are long enough for a name."""
    heard = {said for example in examples for what, said in example['words'] if what == '?'}
    return sorted(said for said in heard if len(said) > 2)


class Variety:
    def __init__(self, examples, random):
        self.random = random
        self.strange = strange_words(examples)
        self.asides, self.wishes = {}, {}
        for example in examples:
            asides = self.asides.setdefault(example['language'], [])
            asides += [aside for aside in example['asides'] if 0 < len(aside) < 24]
            if only_tells(example):
                asides.append(example['words'])
            if is_wish(example):
                self.wishes.setdefault(example['language'], []).append(example)

    def one_of(self, *signs):
        return [[self.random.choice(signs), '']]

    def with_aside(self, example):
        words, start = example['words'], example['start']
        aside = self.random.choice(self.asides[example['language']])
        if self.random.random() < 0.5:
            return {**example, 'words': words + self.one_of(',', '.', ',', 'because') + aside}
        aside = aside + self.one_of(',', '.', ',', 'so')
        steps = moved(example['steps'], len(aside), start)
        return {**example, 'words': words[:start] + aside + words[start:], 'steps': steps}

    def with_another(self, example):
        other = self.random.choice(self.wishes[example['language']])
        words = example['words'] + self.one_of('and', 'and', 'and', ',', '.')
        steps = example['steps'] + moved(other['steps'], len(words))
        return {**example, 'words': words + other['words'], 'steps': steps}

    def with_strange(self, example):
        """A name that nobody knows stands where a known one would."""
        words = list(example['words'])
        known = [at for at, (what, _) in enumerate(words) if what.startswith('place')]
        own = [at for at in known if at >= example['start']]
        if own:
            words[self.random.choice(own)] = ['?', self.random.choice(self.strange)]
        return {**example, 'words': words}

    def going_on(self, example):
        above = example['above']
        steps = moved(example['steps'], len(above))
        return {**example, 'words': above + example['words'], 'steps': steps, 'start': len(above)}

    def varied(self, example):
        made, chance = example, self.random.random()
        if chance < 0.22 and self.asides[example['language']]:
            made = self.with_aside(example)
        elif chance < 0.36 and is_wish(example):
            made = self.with_another(example)
        if self.random.random() < 0.05:
            made = self.with_strange(made)
        if not made['start'] and self.random.random() < 0.3:
            made = self.going_on(made)
        return made if fits(made) else example
