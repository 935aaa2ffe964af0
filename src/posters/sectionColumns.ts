import type { TripSummaryOverrides, TripSummarySection } from '../records/tripSummary';
import type { KeptStops } from './keptStops';
import { drawPickCard, pickCardOf, type Drawing, type PickCard } from './pickCard';
import { INNER, MARGIN } from './sheet';
import { fitText, type Block } from './wrapText';

interface Column {
  section: TripSummarySection;
  header: Block | null;
  days: Block | null;
  cards: (PickCard & { x: number; y: number; width: number })[];
  picksEnd: number;
  experiences: Block | null;
}

interface Wanted {
  sections: TripSummarySection[];
  overrides: TripSummaryOverrides;
  /** A single section of the same name needs no header. */
  title: string;
  isPrinted: boolean;
  isFromRight: boolean;
}

const MOST = 3;
const GAP = 8;
const PADDING = 8;
const BETWEEN = 15;
const HEADING = 15;

const sameText = (a: string, b: string) => a.trim().toLowerCase() === b.trim().toLowerCase();

/** One below the other, or to and fro when there is room for two beside each other. */
function placed(
  cards: PickCard[],
  top: number,
  room: number,
  width: number,
  isFromRight: boolean,
): Column['cards'] {
  const ends = [top, top];
  return cards.map((card, i) => {
    if (width === room) {
      const y = ends[0];
      ends[0] = y + card.height + BETWEEN;
      return { ...card, x: PADDING, y, width };
    }
    const side = i % 2;
    const before = ends[1 - side];
    // Two stand beside each other; more go down in steps.
    const y =
      i === 0 || cards.length === 2
        ? top
        : Math.max(ends[side], before - (cards[i - 1].height + GAP) / 2);
    ends[side] = y + card.height + GAP;
    return { ...card, x: PADDING + (side === (isFromRight ? 0 : 1) ? room - width : 0), y, width };
  });
}

function experiencesOf({ section_number: number, ...section }: TripSummarySection, o: Wanted) {
  const written = o.overrides.sections?.[String(number)]?.optional_experiences;
  const text = written ?? section.optional_experiences?.join('\n') ?? '';
  return text.trim().replace(/^(?=.)/gm, '• ');
}

export function sectionColumnsOf(wanted: Wanted, kept: KeptStops) {
  const sections = wanted.sections.slice(0, MOST);
  const width = Math.floor((INNER - GAP * (sections.length - 1)) / (sections.length || 1));
  const room = width - 2 * PADDING;
  const isAlone = sections.length === 1;
  const columns = sections.map((section): Column => {
    const name = section.title ?? '';
    const isNamed = name && !(isAlone && sameText(name, wanted.title));
    const block = isNamed ? fitText(name, { width: room, size: 13, isBold: true }) : null;
    const days = isNamed ? fitText(section.days_label ?? '', { width: room, size: 9 }) : null;
    const header = block ? block.height + (days?.height ?? 0) + 5 : 0;
    const picks = (section.day_picks ?? []).filter(
      ({ attraction_name: pick, cleared }) =>
        kept.stateOf(pick ?? '') !== 'gone' && !(cleared && wanted.isPrinted),
    );
    const isOneDay = picks.length > 1 && picks.every((p) => p.day_index === picks[0].day_index);
    const cardWidth = isAlone && picks.length > 1 ? Math.floor((room - 22) / 2) : room;
    const cards = picks.map((pick, i) =>
      pickCardOf(pick, isOneDay ? i + 1 : (pick.day_index ?? i + 1), cardWidth, kept),
    );
    const all = placed(cards, PADDING + header, room, cardWidth, wanted.isFromRight);
    const text = experiencesOf(section, wanted);
    return {
      section,
      header: block,
      days,
      cards: all,
      picksEnd: Math.max(PADDING, ...all.map(({ y, height }) => y + height + PADDING)),
      experiences:
        text || !wanted.isPrinted ? fitText(text, { width: room - 12, size: 8.5 }) : null,
    };
  });
  const boxOf = ({ experiences }: Column) =>
    experiences ? HEADING + 6 + experiences.height + PADDING : 0;
  const height = Math.max(0, ...columns.map((column) => column.picksEnd + boxOf(column)));
  return { columns, width, height, boxOf };
}

/** A dashed line from each pick to the next one. */
function drawWay({ sheet, palette }: Drawing, cards: Column['cards'], left: number, top: number) {
  const look = { stroke: palette.stroke, strokeWidth: 1.3 };
  cards.slice(1).forEach((to, i) => {
    const from = cards[i];
    if (from.x === to.x) {
      const [x, y, end] = [left + to.x + to.width / 2, top + from.y + from.height, top + to.y];
      sheet.line([x, y + 2], [x, end - 4], { ...look, dash: [2, 2] });
      sheet.path(`M ${x - 3} ${end - 6} L ${x} ${end - 2} L ${x + 3} ${end - 6}`, look);
      return;
    }
    const isRightwards = from.x < to.x;
    const way = isRightwards ? 1 : -1;
    const start = left + from.x + (isRightwards ? from.width : 0) + 2 * way;
    const end = left + to.x + (isRightwards ? 0 : to.width) - 3 * way;
    const fromY = top + from.y + from.height * 0.72;
    const toY = Math.max(fromY + 4, top + to.y + to.height * 0.3);
    const bend = (start + end) / 2;
    const curve = `M ${start} ${fromY} C ${bend} ${fromY} ${bend} ${toY} ${end - 2 * way} ${toY}`;
    sheet.path(curve, { ...look, dash: [2, 2] });
    const back = end - 4 * way;
    sheet.path(`M ${back} ${toY - 3} L ${end} ${toY} L ${back} ${toY + 3}`, look);
  });
}

export function drawSectionColumns(
  drawing: Drawing,
  { columns, width, height, boxOf }: ReturnType<typeof sectionColumnsOf>,
  top: number,
): void {
  const { sheet, palette, say } = drawing;
  const { accent, stroke, ink, column: fill } = palette;
  columns.forEach((column, i) => {
    const place = sheet.isFromRight ? columns.length - 1 - i : i;
    const left = MARGIN + place * (width + GAP);
    const { section, header, days, cards, experiences } = column;
    sheet.box({ x: left, y: top, width, height }, 6, { fill, stroke: accent, strokeWidth: 1 });
    const inner = width - 2 * PADDING;
    if (header) {
      const look = { colour: ink, align: 'center' } as const;
      const bold = { ...look, isBold: true };
      const below = sheet.block(header, left + PADDING, top + PADDING, inner, bold);
      if (days) sheet.block(days, left + PADDING, below, inner, look);
    }
    drawWay(drawing, cards, left, top);
    cards.forEach((card, j) => {
      const spot = { x: left + card.x, y: top + card.y, width: card.width };
      drawPickCard(drawing, card, spot, String(j));
    });
    if (!experiences) return;
    const size = boxOf(column) - PADDING;
    const box = { x: left + PADDING, y: top + height - PADDING - size, width: inner, height: size };
    const isEmpty = !experiences.lines.length;
    const dash = isEmpty ? [3, 3] : undefined;
    sheet.box(box, 5, { fill: '#ffffff', stroke, strokeWidth: 0.8, dash });
    const heading = fitText(say('experiences'), {
      width: inner - 12,
      height: 12,
      size: 9,
      isBold: true,
    });
    const below = sheet.block(heading, box.x + 6, box.y + 4, inner - 12, {
      colour: ink,
      isBold: true,
    });
    sheet.block(experiences, box.x + 6, below + 2, inner - 12, {
      colour: '#374151',
      isRightToLeft: sheet.isFromRight,
    });
    const number = section.section_number ?? i + 1;
    sheet.press({
      id: `details-table-section-${number}-optional`,
      ...box,
      label: say('experiences'),
      press: { kind: 'experiences', section: number },
    });
  });
}
