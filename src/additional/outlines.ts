/**
 * The drawn body as rows of points: the distance from the centre line and the height; a star marks a corner.
 * A half (½) crosses the line and is mirrored, all others are drawn on both sides. Neighbours list the same points
 * between the same corners, so that no gap opens between them. Hand and foot are left ones, in pictures of their own.
 */
const DRAWING = `
[front]
head ½: 0,0 6.4,0.6 11.8,3.2 15.4,8 17,14.6 17,21.6 18.6,21.4 19.8,24.4 19.2,29.4 17.6,33 16.2,33.6* 15.4,27 14.4,20.4 11,15 5.4,13 0,12.6
face ½: 0,12.6 5.4,13 11,15 14.4,20.4 15.4,27 16.2,33.6* 16,35 14.9,40.8 12.6,45.4 10.2,48.3* 7.6,50.4 4,52.3 0,52.9
neck ½: 0,52.9 4,52.3 7.6,50.4 10.2,48.3* 9.8,52 10.4,55.6 13,58.5* 6,64 0,65.4
chest ½: 0,65.4 6,64 13,58.5* 19,61.8 27,64.8 35,67.5* 33.8,76 34.2,86.6 36,97* 35.2,108 32,120* 26,123 19,122.8 13,119.6 9,116.8 6,114.6 0,112.6
abdomen ½: 0,112.6 6,114.6 9,116.8 13,119.6 19,122.8 26,123 32,120* 30.4,131 29.8,142 29.7,151* 20,153.6 9,154.6 0,154.8
pelvis ½: 0,154.8 9,154.6 20,153.6 29.7,151* 30.4,161 31.8,171.5* 24.4,179.4 15,186 8.6,188.8 4,189.5* 0,190
shoulder: 35,67.5* 40.6,68.6 45.8,71.8 49.4,77.4 51.2,85.4 52,96* 47.2,98.3 40.8,98.7 36,97* 34.2,86.6 33.8,76
upperArm: 36,97* 40.8,98.7 47.2,98.3 52,96* 52.8,107 54.2,118 56.4,128 58,134* 53.9,135.8 48.5,135.8 44.4,134* 43,128 40.6,118 38.2,108
forearm: 44.4,134* 48.5,135.8 53.9,135.8 58,134* 61,145 63.2,157 64.4,170 65.2,182* 60.2,183.2 55.2,182* 52.4,170 49,157 46.2,145
wrist: 55.2,182* 60.2,183.2 65.2,182* 65.6,192* 60.8,193.2 56,192*
hand: 56,192* 60.8,193.2 65.6,192* 68.2,195 70.4,199.6 71.6,205 71.6,209.2 70.2,210.6 68.8,208.6 67.6,205.4* 67.8,211 67.2,217 65.4,222 62.2,223.8 59,222.2 56.8,217.4 55.4,210.6 54.6,203.4 54.8,197
upperLeg: 31.8,171.5* 34.6,182 37,193 38.4,205 38.4,219 37.2,234 35.2,250 33,264 31.8,273* 25.9,275.5 17.9,275.5 12,273* 11.4,266 10,253 8,236 6,219 4.6,203 4,189.5* 8.6,188.8 15,186 24.4,179.4
knee: 12,273* 17.9,275.5 25.9,275.5 31.8,273* 31.2,281 31,289 31.4,297* 25.5,299.5 17.7,299.5 11.8,297* 12.2,289 12.3,281
lowerLeg: 11.8,297* 17.7,299.5 25.5,299.5 31.4,297* 32,307 32.4,319 31.8,334 29.8,351 27.4,366 26,377* 20.6,378.6 15.2,377* 14.8,368 13.6,354 12,337 11,321 11.1,308
ankle: 15.2,377* 20.6,378.6 26,377* 25.6,384 26.4,391* 20.2,392.8 14,391* 15,384
foot: 14,391* 20.2,392.8 26.4,391* 29.4,396.4 32.8,402 34,407 31.6,410 26,411 19,411 14.6,409.6 12.8,405.4 13,398.6
genitalia ½: 0,190.4 5,190.2 10.4,190.8* 9.4,196.4 5.6,202 0,204
[back]
head ½: 0,0 6.4,0.6 11.8,3.2 15.4,8 17,14.6 17,21.6 18.6,21.4 19.8,24.4 19.2,29.4 17.6,33 16.2,33.6* 15.4,38.6 13,44.4 10.2,48.3* 5,49.2 0,49.6
cervical ½: 0,49.6 5,49.2 10.2,48.3* 9.8,52 10.4,55.6 13,58.5* 9.8,59.2 6.4,59.4* 0,59.5
thoracic ½: 0,59.5 6.4,59.4* 6.4,79 6.4,99 6.4,119* 0,119.6
general: 6.4,59.4* 9.8,59.2 13,58.5* 19,61.8 27,64.8 35,67.5* 33.8,76 34.2,86.6 36,97* 35.2,108 32,120* 24,121.4 15,120.8 6.4,119* 6.4,99 6.4,79
lumbar ½: 0,119.6 6.4,119* 6.4,131 6.9,143 7.6,154.6* 0,155.4
lumbarSide: 6.4,119* 15,120.8 24,121.4 32,120* 30.4,131 29.8,142 29.7,155* 22.6,156.2 15,156 7.6,154.6* 6.9,143 6.4,131
sacral ½: 0,155.4 7.6,154.6* 7.8,163 5,174 1.6,184* 0,184.2
sacralSide: 7.6,154.6* 15,156 22.6,156.2 29.7,155* 30.2,166 32,177.5* 23.6,182.6 12,184.4 1.6,184* 5,174 7.8,163
hip: 32,177.5* 35.4,188.6 38.4,205 38.4,219* 30,222.4 19,221.6 10,217.4 4.6,211* 2.4,203 1.6,193 1.6,184* 12,184.4 23.6,182.6
leg: 38.4,219* 37.2,234 35.2,250 33,264 31.8,273 31.2,281 31,289 31.4,297 32,307 32.4,319 31.8,334 29.8,351 27.4,366 26,377 25.6,384 26.4,391* 20.2,392.8 14,391* 15,384 15.2,377 14.8,368 13.6,354 12,337 11,321 11.1,308 11.8,297 12.2,289 12.3,281 12,273 11.4,266 10,253 8,236 6,219 4.6,211* 10,217.4 19,221.6 30,222.4
sole: 14,391* 20.2,392.8 26.4,391* 28.4,396 30.6,401.4 31,406.4 28,410 22,411 16.6,410.2 13.8,406.8 13.2,399.6
upperArm: 35,67.5* 40.6,68.6 45.8,71.8 49.4,77.4 51.2,85.4 52,96 52.8,107 54.2,118 55.4,124* 51.4,125.7 46,125.7 42,124* 40.6,118 38.2,108 36,97* 34.2,86.6 33.8,76
elbow: 42,124* 46,125.7 51.4,125.7 55.4,124* 57.4,132 59.7,140* 55.4,141.7 49.6,141.7 45.3,140* 43.9,132
forearm: 45.3,140* 49.6,141.7 55.4,141.7 59.7,140* 61,145 63.2,157 64.4,170 65.2,182 65.6,192* 60.8,193.2 56,192* 55.2,182 52.4,170 49,157 46.2,145
[parts]
upperQuadrant: 9,116.8* 13,119.6 19,122.8 26,123 32,120* 30.4,131 30,137.5* 9,137.5*
epigastric ½: 0,112.6 6,114.6 9,116.8* 9,137.5* 0,137.5*
lowerQuadrant: 9,137.5* 30,137.5* 29.8,142 29.7,151* 20,153.6 9,154.6*
periumbilical ½: 0,137.5* 9,137.5* 9,154.6* 0,154.8
chestMiddle ½: 0,65.4 6,64* 6,90* 0,90*
lungsMiddle ½: 0,90* 6,90* 6,114.6* 0,112.6
lung: 6,90* 27,90* 26,123* 19,122.8 13,119.6 9,116.8 6,114.6*
anterior: 6,64* 13,58.5* 19,61.8 27,64.8* 27,90* 6,90*
lateral: 27,64.8* 35,67.5* 33.8,76 34.2,86.6 36,97* 35.2,108 32,120* 26,123* 27,90*
eye: 3.4,28.8* 5.6,26.6 8.6,26.2 11.4,28.6* 8.6,30.8 5.6,30.8
eyes ½: 0,24 5,23.2 10,23.4 13.4,26 13.4,30.8 10,33.4 5,33.6 0,32.8
[hand]
wrist: 66,0* 122,0* 122.6,22 127,40* 109,44.4 80,44.4 62,40* 65.4,22
thumb: 133,56* 160.4,90.9 170.4,114.1 180.4,130.4 185.4,140.5 183.3,148.9 176.2,153.4 167.8,151.7 160.8,142.8 150.4,126.7 133.7,107.7 138,106* 137.6,90 135.6,72
index: 113,134* 115.4,159.1 118,186.9 119.6,203.4 121.4,212.9 127.2,217.6 134.4,217 139.3,211.4 139.5,201.7 138.3,185.2 136.2,157.3 134,128* 123.5,133.4
middle: 92,135* 92.7,176.2 93,205.3 93.5,222.4 94.7,232.5 100.4,237.7 107.9,237.6 113.4,232.2 114.3,222.1 114.2,205 113.6,175.8 113,134* 102.5,136.9
ring: 72,131* 69.9,165.5 68.1,193.4 67.3,209.9 67.8,219.7 72.8,225.1 80,225.5 85.7,220.7 87.3,211.1 88.5,194.7 90.1,166.7 92,135* 82,135.4
pinky: 54,121* 50.1,141.5 46.1,163.2 43.4,177.5 42.5,186 46.2,191.4 52.4,192.7 58,189.2 60.6,181 63.7,166.9 68.7,145.3 72,131* 63,128.4
palm: 62,40* 80,44.4 109,44.4 127,40* 130,47 133,56* 135.6,72 137.6,90 138,106* 137,118 134,128* 123.5,133.4 113,134* 102.5,136.9 92,135* 82,135.4 72,131* 63,128.4 54,121* 53.4,98 55.2,74 58.8,54
[foot]
bigToe: 13,204* 12.7,215.9 12.7,241.3 14.1,256.3 22.3,264.3 33.4,264.4 41.8,256.6 43.5,241.7 44.1,216.3 44,212* 28.5,210
toe2: 44,212* 45.1,235.1 46,249.6 47.3,258.1 52.2,262.3 58.6,262 63.1,257.3 63.6,248.7 63,234.2 62,213* 53,214.1
toe3: 62,213* 63.4,229.6 64.5,243.1 65.9,251 70.6,254.8 76.5,254.4 80.6,249.9 80.9,241.9 80.1,228.4 79,211* 70.5,213.6
toe4: 79,211* 80.3,221.7 81.8,234.5 83.3,242 87.9,245.5 93.5,244.9 97.3,240.5 97.3,232.9 96.2,220.1 95,206* 87,210.1
smallToe: 95,206* 95.7,210.1 97.7,222.8 99.5,230.2 104.2,233.6 109.8,232.8 113.4,228.3 113.1,220.7 111.5,207.9 110,196* 102.5,202.6
dorsal: 42,0* 84,0* 85.6,36 91,78 100,122 108,164 110,196* 102.5,202.6 95,206* 87,210.1 79,211* 70.5,213.6 62,213* 53,214.1 44,212* 28.5,210 13,204* 14,172 21,126 33,78 40.6,36`;

/**
 * In the drawing, x counts outwards from the centre line; after `placed`, both numbers are
 * coordinates of the picture.
 */
interface Point {
  readonly x: number;
  readonly y: number;
  /**
   * Outlines are cut at corners when they are joined, and curves may have a kink there.
   */
  readonly corner: boolean;
}
/** A closed line through its points. */
export type Outline = readonly Point[];
/**
 * The points of a half begin and end on the centre line, at x 0, which lets `placed` close it with
 * its mirror image.
 */
interface Drawn {
  readonly isHalf: boolean;
  readonly points: Outline;
}

/**
 * Filled once when the module loads. Keys hold the set and the name, such as `front knee`, because
 * names like `upperArm` and `wrist` occur in more than one set.
 */
const drawings = new Map<string, Drawn>();
/**
 * The set that the rows belong to, until the next title in brackets.
 */
let set = '';
// Without `trim`, the line break after the opening backtick would give an empty first line, which
// would be taken for a title.
for (const line of DRAWING.trim().split('\n')) {
  // Only rows of points contain a colon and a space, so a line without them is the title of a set.
  const [title = '', row] = line.split(': ');
  if (row === undefined) {
    set = title.slice(1, -1);
    continue;
  }
  const points = row.split(' ').map(text => {
    const [x = 0, y = 0] = text.replace('*', '').split(',').map(Number);
    // `16.2,33.6*` becomes x 16.2, y 33.6 and a corner. The star is removed before the numbers are
    // read, as `33.6*` would give NaN.
    return {x, y, corner: text.endsWith('*')};
  });
  // The half sign is kept as `isHalf` and left out of the key, so callers ask for `front head`.
  drawings.set(`${set} ${title.replace(' ½', '')}`, {isHalf: title.endsWith('½'), points});
}

/** Where a picture has the drawing's centre line and which height is its upper edge, and how much larger it is. */
export interface Frame {
  /**
   * In units of the picture: it is added after scaling, whereas `top` is a height in the drawing
   * and is subtracted before.
   */
  readonly centre: number;
  readonly top?: number;
  readonly scale?: number;
}
/** On which side of the centre line, as the viewer sees it. */
export type Side = 'left' | 'right';

/**
 * A misspelt name fails at once instead of leaving a part out of the picture.
 */
function drawnAs(name: string): Drawn {
  const drawn = drawings.get(name);
  if (!drawn) throw new Error(`Nothing is drawn as ${name}`);
  return drawn;
}
/** An outline of the drawing in its place: `placed('front knee', {centre: 76}, 'left')`. */
export function placed(name: string, {centre, top = 0, scale = 1}: Frame, side: Side = 'right'): Outline {
  const drawn = drawnAs(name);
  // With centre 76, top 200 and scale 2, the knee's point 12,273 lands on the left at x 76 - 24 =
  // 52 and y 73 * 2 = 146.
  const on = (side: Side) =>
    drawn.points.map(({x, y, corner}) => ({x: centre + (side === 'left' ? -x : x) * scale, y: (y - top) * scale, corner}));
  // A half ignores `side`. It runs down the right and back up the left, without the mirrored
  // points on the centre line, which would be doubled: the 6 points of `front genitalia` become 6
  // + 4 = 10.
  return drawn.isHalf
    ? [
        ...on('right'),
        ...on('left')
          .toReversed()
          .filter(({x}) => x !== centre),
      ]
    : on(side);
}

/**
 * Scaling and shifting leave rounding errors, so points are compared with a tolerance. Coordinates
 * of the drawing differ by at least 0.1, so at scale 1 no two different points are confused. A
 * missing point matches nothing.
 */
const isAt = (a: Point | undefined, b: Point | undefined) => a && b && Math.abs(a.x - b.x) < 0.01 && Math.abs(a.y - b.y) < 0.01;
/** The line between two corners, either way round. */
const isSame = (a: Outline, b: Outline) =>
  a.length === b.length && (a.every((point, n) => isAt(point, b[n])) || a.every((point, n) => isAt(point, b.at(-1 - n))));

/** The outlines around several that touch: what two of them share between the same corners falls away. */
export function joined(outlines: readonly Outline[]): readonly Outline[] {
  // Cuts each outline into its lines from corner to corner. An outline needs a corner for this:
  // without one, no line results and nothing of it is left in the answer.
  const lines = outlines.flatMap(points => {
    const first = points.findIndex(({corner}) => corner);
    // Begins at a corner and repeats it at the end, so that the line across the end of the list is
    // cut like the others.
    const round = [...points.slice(first), ...points.slice(0, first + 1)];
    const corners = round.flatMap(({corner}, n) => (corner ? [n] : []));
    // Both corners belong to the line. The 12 points of `front knee` have corners at 0, 3, 6 and
    // 9, with the first repeated at 12, which gives four lines of four points.
    return corners.slice(1).map((end, n) => round.slice(corners[n], end + 1));
  });
  // Both copies of a shared line go, not just one. Knee and lower leg share the line below the
  // knee, so three lines of each remain. For the same reason, a part that is given twice
  // disappears altogether.
  const left = lines.filter(line => !lines.some(other => other !== line && isSame(line, other)));
  const loops: Outline[] = [];
  // Each round takes one remaining line and extends it until it is closed. Parts that don't touch,
  // such as the two knees, end up in loops of their own.
  for (let line = left.pop(); line; line = left.pop()) {
    let loop: Outline = line;
    while (!isAt(loop[0], loop.at(-1))) {
      // Neighbours may be drawn in opposite directions, so either end of a line can continue the
      // loop.
      const next = left.findIndex(other => isAt(other[0], loop.at(-1)) || isAt(other.at(-1), loop.at(-1)));
      // The line is removed from `left` as it is used, so it can't be used twice and the search
      // comes to an end.
      const [other] = next < 0 ? [] : left.splice(next, 1);
      if (!other) throw new Error('An outline of the drawing is open');
      // A line that touches with its far end is turned round first. Its first point is dropped
      // because the loop already ends there.
      loop = [...loop, ...(isAt(other[0], loop.at(-1)) ? other : other.toReversed()).slice(1)];
    }
    // The last point repeats the first, and an outline closes by itself.
    loops.push(loop.slice(0, -1));
  }
  return loops;
}

const SIDES: readonly Side[] = ['left', 'right'];
/** The outlines around parts of a set, on both sides of the body or on one. */
export const around = (frame: Frame, set: string, names: string, sides = SIDES): readonly Outline[] =>
  joined(
    names.split(' ').flatMap(name => {
      // A name with a slash comes from another set: `parts/eye` is looked up as `parts eye`,
      // whatever `set` is.
      const drawn = name.includes('/') ? name.replace('/', ' ') : `${set} ${name}`;
      // A half is placed once, even for two sides: two copies would have the same lines, and
      // `joined` would remove them all.
      return drawnAs(drawn).isHalf ? [placed(drawn, frame)] : sides.map(side => placed(drawn, frame, side));
    }),
  );

/**
 * One decimal is enough, and converting back to a number drops a trailing zero: 12.98 is written
 * as 13.
 */
const text = (...numbers: readonly number[]) => numbers.map(number => Number(number.toFixed(1))).join(' ');
/** As path data. Curves run smoothly through their points; two corners in a row are joined straight. */
export const pathOf = (...outlines: readonly Outline[]): string =>
  outlines
    .map(points => {
      // The index wraps round, so -1 is the last point and the point after the last is the first.
      const at = (n: number) => points[(n + points.length) % points.length] as Point;
      const lines = points.map((a, n) => {
        const b = at(n + 1);
        if (a.corner && b.corner) return `L${text(b.x, b.y)}`;
        // A corner takes the place of the neighbour beyond it. So a curve depends only on points
        // between its corners, and two parts that share a line get the same curve, without a gap.
        const before = a.corner ? a : at(n - 1);
        const after = b.corner ? b : at(n + 2);
        // The handles of a Catmull-Rom curve written as a Bézier curve. From the corner 12,273 to
        // 17.9,275.5, with 25.9,275.5 next, the first is 12 + 5.9 / 6, 273 + 2.5 / 6 and the
        // second 17.9 - 13.9 / 6, 275.5 - 2.5 / 6, written as `C13 273.4 15.6 275.1 17.9 275.5`.
        const handles = [a.x + (b.x - before.x) / 6, a.y + (b.y - before.y) / 6, b.x - (after.x - a.x) / 6, b.y - (after.y - a.y) / 6];
        return `C${text(...handles, b.x, b.y)}`;
      });
      // Each outline is a subpath of its own, so several fit into one string; no outlines give an
      // empty one.
      return `M${text(at(0).x, at(0).y)}${lines.join('')}Z`;
    })
    .join('');
