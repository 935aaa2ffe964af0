"""The net that reads a message and answers with the steps of its orders.

The app does the same with what was learned (server/changes/read/net). It finds the weights by the
names that they have here.
"""
import math
from pathlib import Path

import torch
from torch import nn
from torch.nn import functional

WIDTH, HEADS, WORD_WIDTH = 384, 8, 64
READING_LAYERS, WRITING_LAYERS = 5, 3
DROPOUT = 0.1
MOST_WORDS, MOST_STEPS = 72, 28
# The first symbols of each answer.
END, BEGIN = 0, 1


# Many processors multiply numbers of half the length several times as fast, and it learns as well.
PROCESSOR = Path('/proc/cpuinfo')
HAS_HALVES = PROCESSOR.exists() and 'avx512_bf16' in PROCESSOR.read_text()


class HalfProduct(torch.autograd.Function):
    @staticmethod
    def forward(context, x, weights):
        x, weights = x.bfloat16(), weights.bfloat16()
        context.save_for_backward(x, weights)
        return functional.linear(x, weights).float()

    @staticmethod
    def backward(context, change):
        x, weights = context.saved_tensors
        rows = change.bfloat16().flatten(0, -2)
        own = rows.t() @ x.flatten(0, -2)
        return (rows @ weights).float().view_as(x), own.float()


def product(one, other):
    return (one.bfloat16() @ other.bfloat16()).float() if HAS_HALVES else one @ other


class Linear(nn.Linear):
    def forward(self, x):
        if not HAS_HALVES:
            return super().forward(x)
        made = HalfProduct.apply(x, self.weight)
        return made if self.bias is None else made + self.bias


def table(rows, width, spread):
    return nn.Parameter(torch.randn(rows, width) * spread)


class Norm(nn.Module):
    def __init__(self):
        super().__init__()
        self.g = nn.Parameter(torch.ones(WIDTH))

    def forward(self, x):
        return x * torch.rsqrt(x.square().mean(-1, keepdim=True) + 1e-6) * self.g


class Attention(nn.Module):
    """Each row of x takes something from the rows of another text that it asks for."""

    def __init__(self):
        super().__init__()
        self.q, self.k, self.v, self.o = (Linear(WIDTH, WIDTH, bias=False) for _ in range(4))

    def forward(self, x, other, seen=None, only_before=False):
        def heads(rows):
            return rows.unflatten(-1, (HEADS, -1)).transpose(1, 2)

        asked, keys, values = heads(self.q(x)), heads(self.k(other)), heads(self.v(other))
        if only_before:
            seen = torch.ones(x.shape[1], x.shape[1], dtype=torch.bool).tril()
        likeness = product(asked, keys.transpose(2, 3)) / math.sqrt(WIDTH // HEADS)
        taken = product(likeness.masked_fill(~seen, -1e9).softmax(-1), values)
        return self.o(taken.transpose(1, 2).flatten(2))


class Layer(nn.Module):
    """With a message, it writes the steps of an answer to it; without one, it reads."""

    def __init__(self, writes):
        super().__init__()
        self.a, self.n1, self.n2 = Attention(), Norm(), Norm()
        self.f1, self.f2 = Linear(WIDTH, 2 * WIDTH), Linear(2 * WIDTH, WIDTH)
        if writes:
            self.x, self.n3 = Attention(), Norm()
        self.dropout = nn.Dropout(DROPOUT)

    def forward(self, x, seen, message=None):
        own = self.n1(x)
        if message is None:
            x = x + self.dropout(self.a(own, own, seen))
        else:
            x = x + self.dropout(self.a(own, own, only_before=True))
            x = x + self.dropout(self.x(self.n3(x), message, seen))
        inner = functional.gelu(self.f1(self.n2(x)), approximate='tanh')
        return x + self.dropout(self.f2(inner))


class Net(nn.Module):
    def __init__(self, types, symbols, languages, words, stretches):
        super().__init__()
        self.symbols = symbols
        # What a word is, the word itself, the stretches of its letters, its language and its place.
        self.ty = table(types, WIDTH, 0.5)
        self.wd = table(words, WORD_WIDTH, 0.3)
        self.gr = nn.EmbeddingBag(stretches, WORD_WIDTH, mode='sum', padding_idx=0)
        nn.init.normal_(self.gr.weight, std=0.3)
        self.gr.weight.data[0] = 0
        self.wp = Linear(WORD_WIDTH, WIDTH, bias=False)
        self.lg = table(languages, WIDTH, 0.2)
        self.ps = table(MOST_WORDS, WIDTH, 0.2)
        # The steps of an answer: their places, symbols, and words that were pointed at.
        self.po = table(MOST_STEPS, WIDTH, 0.2)
        self.sy = table(symbols, WIDTH, 0.5)
        self.pt = Linear(WIDTH, WIDTH, bias=False)
        self.enc = nn.ModuleList(Layer(writes=False) for _ in range(READING_LAYERS))
        self.dec = nn.ModuleList(Layer(writes=True) for _ in range(WRITING_LAYERS))
        self.ne, self.nd = Norm(), Norm()
        # The next step is a symbol, or the word that is most like what is asked for.
        self.out = Linear(WIDTH, symbols)
        self.pq, self.pk = (Linear(WIDTH, WIDTH, bias=False) for _ in range(2))
        self.dropout = nn.Dropout(DROPOUT)

    def kept(self, x, share):
        """Leaves out whole words now and then, so that it learns to do without them."""
        return x * (torch.rand(len(x), 1) < share) if self.training else x

    def words_of(self, batch):
        word, stretches = batch['sounds'][:, 0], batch['sounds'][:, 1:]
        parts = (stretches > 0).sum(1).clamp(min=1).sqrt()[:, None]
        own = self.kept(self.wd[word], 0.85) + self.kept(self.gr(stretches) / parts, 0.95)
        return (self.wp(own) * (word > 0)[:, None])[batch['words']]

    def read(self, batch):
        types = batch['types']
        x = self.ty[types] + self.words_of(batch) + self.lg[batch['languages']][:, None]
        x = self.dropout(x + self.ps[: types.shape[1]])
        seen = (types > 0)[:, None, None]
        for layer in self.enc:
            x = layer(x, seen)
        return self.ne(x), seen

    def next_steps(self, message, seen, steps):
        """How likely each symbol is to follow on each step, and behind them each word."""
        at = (steps - self.symbols).clamp(min=0)[..., None].expand(-1, -1, WIDTH)
        pointed = self.pt(message.gather(1, at))
        symbols = self.sy[steps.clamp(max=self.symbols - 1)]
        x = torch.where((steps >= self.symbols)[..., None], pointed, symbols)
        x = self.dropout(x + self.po[: steps.shape[1]])
        for layer in self.dec:
            x = layer(x, seen, message)
        x = self.nd(x)
        places = self.pq(x) @ self.pk(message).transpose(1, 2) / math.sqrt(WIDTH)
        return torch.cat([self.out(x), places.masked_fill(~seen[:, 0], -1e9)], -1)

    def forward(self, batch):
        """How far the answers are from those of the examples."""
        steps = batch['steps']
        before = functional.pad(steps[:, :-1], (1, 0), value=BEGIN)
        found = self.next_steps(*self.read(batch), before)
        loss = functional.cross_entropy(found.transpose(1, 2), steps, reduction='none')
        return loss[before != END].mean()

    @torch.no_grad()
    def answer(self, batch):
        """The likeliest steps for each message, and how sure that is."""
        message, seen = self.read(batch)
        steps = torch.full((len(message), 1), BEGIN)
        sure = torch.ones(len(message))
        for _ in range(MOST_STEPS - 1):
            likely, step = self.next_steps(message, seen, steps)[:, -1].softmax(-1).max(-1)
            is_done = steps[:, -1] == END
            sure = torch.where(is_done, sure, sure * likely)
            steps = torch.cat([steps, torch.where(is_done, END, step)[:, None]], 1)
            if (steps[:, -1] == END).all():
                break
        return steps[:, 1:].tolist(), sure.tolist()
