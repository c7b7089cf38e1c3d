// Each row of pixels has a line through the centres of its pixels, and so has each column. Where the outline crosses such a line,
// the ink begins or ends.
// - With one bit for each pixel, a pixel is set if its centre is inside (`fill_bit_row`). A stroke that is so thin that it passes
//   between two centres would have gaps. `dropout_pixel` fills them, in rows and then in columns.
// - With shades of grey, the rows tell how much of each pixel is covered (`fill_grey_row`). The columns tell it again, which is
//   more exact for level edges, and `blend` combines both (`refine_grey_column`).
#include "engine/font/scan_converter.h"

namespace {

/// An outline that reaches further than this from its origin gives no bitmap, because that would be huge.
constexpr int MAX_REACH = 2048 * ONE_PIXEL;

/// Positions are in 64ths of a pixel. The centre line of a pixel is half a pixel after its edge.
constexpr int HALF_PIXEL = ONE_PIXEL / 2;
constexpr int pixel_at(int position) { return position >> 6; }
constexpr int centre_of(int pixel) { return pixel * ONE_PIXEL + HALF_PIXEL; }
/// The first pixel whose centre is after `position`.
constexpr int first_centre_from(int position) { return pixel_at(position + HALF_PIXEL); }

struct SPAN {
    int from, to;
};

struct RANGE {
    int low = INT32_MAX, high = INT32_MIN;

    void include(int value)
    {
        low = std::min(low, value);
        high = std::max(high, value);
    }
    int middle() const { return (low + high) >> 1; }
};

/// Where an outline crosses the centre lines of all rows, or of all columns.
class CROSSINGS
{
public:
    explicit CROSSINGS(RANGE across) : first_line(pixel_at(across.low) - 1), lines(pixel_at(across.high) + 2 - first_line) {}

    /// Adds an edge from `a` to `b`. Here y goes across the lines and x along them.
    void add_edge(FONT_POINT a, FONT_POINT b)
    {
        const bool rising = b.y > a.y;
        if (!rising) std::swap(a, b);
        for (int line = pixel_at(a.y + HALF_PIXEL - 1); centre_of(line) <= b.y; line++) {
            const int position = a.x + int(int64_t(centre_of(line) - a.y) * (b.x - a.x) / (b.y - a.y));
            lines[line - first_line].push_back(position * 2 + rising);
        }
    }

    /// Sorts the crossings, and extends the two ranges to contain them.
    void finish(RANGE &along, RANGE &across)
    {
        for (size_t i = 0; i < lines.size(); i++) {
            if (lines[i].empty()) continue;
            std::sort(lines[i].begin(), lines[i].end());
            along.include(lines[i].front() >> 1);
            along.include(lines[i].back() >> 1);
            across.include(centre_of(first_line + int(i)));
        }
    }

    /// The parts of a line that are inside the outline.
    std::vector<SPAN> spans(int line) const
    {
        std::vector<SPAN> found;
        int winding = 0, from = 0;
        for (const int crossing : lines[line - first_line]) {
            if (winding == 0) from = crossing >> 1;
            winding += crossing & 1 ? 1 : -1;
            if (winding == 0) found.push_back({from, crossing >> 1});
        }
        return found;
    }

private:
    int first_line;
    std::vector<std::vector<int>> lines; ///< for each crossing, twice its position, plus 1 for a rising edge
};

FONT_POINT halfway(FONT_POINT a, FONT_POINT b) { return {(a.x + b.x + 1) >> 1, (a.y + b.y + 1) >> 1}; }

class SCAN_CONVERTER
{
public:
    SCAN_CONVERTER(RANGE x_range, RANGE y_range, const SCAN_OPTIONS &chosen) : options(chosen), rows(y_range), columns(x_range)
    {
        // An outline without crossings still gets a bitmap, of one blank pixel in its middle.
        box_x.include(x_range.middle());
        box_y.include(y_range.middle());
    }

    void add_contour(std::span<const OUTLINE_POINT> points)
    {
        const FONT_POINT start = start_of(points);
        FONT_POINT pen = start;
        for (size_t i = 0; i < points.size(); i++) {
            FONT_POINT target = points[i];
            if (points[i].on_curve) {
                add_line(pen, target);
            } else {
                target = i + 1 == points.size() ? start : points[i + 1];
                if (i + 1 < points.size() && !points[i + 1].on_curve) target = halfway(points[i], target);
                add_curve(pen, points[i], target);
            }
            pen = target;
        }
        add_line(pen, start);
    }

    GLYPH_BITMAP fill_bitmap()
    {
        rows.finish(box_x, box_y);
        columns.finish(box_y, box_x);
        bitmap.left = pixel_at(box_x.low);
        bitmap.top = pixel_at(box_y.high) + 1;
        bitmap.width = pixel_at(box_x.high) + 1 - bitmap.left;
        bitmap.height = bitmap.top - pixel_at(box_y.low);
        bitmap.row_bytes = options.grey ? bitmap.width : (bitmap.width + 7) / 8;
        if (options.box_only) return bitmap;

        bitmap.pixels.resize(size_t(bitmap.row_bytes) * bitmap.height);
        const int bottom = bitmap.top - bitmap.height, right = bitmap.left + bitmap.width;
        if (options.grey) {
            for (int y = bottom; y < bitmap.top; y++) fill_grey_row(y);
            for (int x = bitmap.left; x < right; x++) refine_grey_column(x);
        } else {
            for (int y = bottom; y < bitmap.top; y++) fill_bit_row(y);
            for (int x = bitmap.left; x < right; x++) mend_bit_column(x);
        }
        return std::move(bitmap);
    }

private:
    /// A curve passes through the middle between two control points.
    static FONT_POINT start_of(std::span<const OUTLINE_POINT> contour)
    {
        if (contour.front().on_curve) return contour.front();
        if (contour.back().on_curve) return contour.back();
        return halfway(contour.back(), contour.front());
    }

    void add_line(FONT_POINT a, FONT_POINT b)
    {
        // Odd coordinates are never exactly on a centre line. One-bit pixels without `dropout` need no columns.
        rows.add_edge({a.x | 1, a.y | 1}, {b.x | 1, b.y | 1});
        if (options.grey || options.dropout) columns.add_edge({a.y | 1, a.x | 1}, {b.y | 1, b.x | 1});
    }

    void add_curve(FONT_POINT a, FONT_POINT b, FONT_POINT c)
    {
        int levels = 0;
        const int bulge = std::max(std::abs(a.x - 2 * b.x + c.x), std::abs(a.y - 2 * b.y + c.y)) / 4;
        // Each time that the curve is halved, its lines come four times closer to it.
        while (bulge >> 2 * levels > std::clamp(options.tolerance, 4, 16)) levels++;
        subdivide(a, b, c, levels);
    }

    void subdivide(FONT_POINT a, FONT_POINT b, FONT_POINT c, int levels)
    {
        if (levels == 0) return add_line(a, c);
        const FONT_POINT middle{(a.x + 2 * b.x + c.x + 2) >> 2, (a.y + 2 * b.y + c.y + 2) >> 2};
        subdivide(a, halfway(a, b), middle, levels - 1);
        subdivide(middle, halfway(b, c), c, levels - 1);
    }

    /// How much of its pixel lies before `position`, from 0 to FULL_COVERAGE.
    static int part_covered(int position) { return 2 * (position & (ONE_PIXEL - 1)); }
    size_t row_start(int y) const { return size_t(bitmap.top - 1 - y) * bitmap.row_bytes; }
    uint8_t &grey(int x, int y) { return bitmap.pixels[row_start(y) + x - bitmap.left]; }

    void fill_grey_row(int y)
    {
        for (const auto [from, to] : rows.spans(y)) {
            for (int x = pixel_at(from); x <= pixel_at(to); x++) {
                const int covered = x == pixel_at(to) ? part_covered(to) : FULL_COVERAGE;
                const int before_span = x == pixel_at(from) ? part_covered(from) : 0;
                grey(x, y) = uint8_t(std::min(grey(x, y) + covered - before_span, FULL_COVERAGE));
            }
        }
    }

    /// Combines the coverage of a pixel by its column with that by its row. The value that is nearer to one half describes the
    /// edge better and counts more.
    void blend(int x, int y, int by_column)
    {
        constexpr int HALF = FULL_COVERAGE / 2;
        const auto weight = [](int value) { return HALF * HALF + 1 - (HALF - value) * (HALF - value); };
        const int a = std::min(by_column, FULL_COVERAGE), b = grey(x, y);
        grey(x, y) = uint8_t((a * weight(a) + b * weight(b)) / (weight(a) + weight(b)));
    }

    void refine_grey_column(int x)
    {
        // `pending` is the coverage of the pixel in which the last span ended. The next span may begin in the same pixel.
        constexpr int NONE = INT32_MIN;
        int pending_y = NONE, pending = 0;
        for (const auto [from, to] : columns.spans(x)) {
            if (pending_y != NONE && pending_y != pixel_at(from)) {
                blend(x, pending_y, pending);
                pending = 0;
            }
            if (pixel_at(from) == pixel_at(to)) {
                pending += part_covered(to) - part_covered(from);
            } else {
                blend(x, pixel_at(from), pending + FULL_COVERAGE - part_covered(from));
                pending = part_covered(to);
            }
            pending_y = pixel_at(to);
        }
        if (pending_y != NONE) blend(x, pending_y, pending);
    }

    bool bit(int x, int y) const { return bitmap.pixels[row_start(y) + (x - bitmap.left) / 8] & 0x80 >> (x - bitmap.left) % 8; }
    void set_bit(int x, int y) { bitmap.pixels[row_start(y) + (x - bitmap.left) / 8] |= uint8_t(0x80 >> (x - bitmap.left) % 8); }

    /// The pixel that is set for a thin part. If two are possible, the one nearer to the glyph's middle.
    static int dropout_pixel(SPAN span, RANGE box)
    {
        // This only decides if the middle of the span is at the edge between two pixels.
        const int towards_middle = box.middle() < span.from ? -2 : 1;
        const int middle = pixel_at((span.from + span.to + towards_middle) >> 1);
        return std::clamp(middle, pixel_at(span.from), pixel_at(span.to));
    }

    void fill_bit_row(int y)
    {
        const std::vector<SPAN> spans = rows.spans(y);
        for (const auto [from, to] : spans)
            for (int x = first_centre_from(from); x < first_centre_from(to); x++) set_bit(x, y);
        for (const SPAN span : spans)
            if (options.dropout && span.to - span.from < ONE_PIXEL && !bit(pixel_at(span.from), y) && !bit(pixel_at(span.to), y))
                set_bit(dropout_pixel(span, box_x), y);
    }

    void mend_bit_column(int x)
    {
        for (const SPAN span : columns.spans(x))
            if (span.to - span.from < ONE_PIXEL && !bit(x, pixel_at(span.from)) && !bit(x, pixel_at(span.to)))
                set_bit(x, dropout_pixel(span, box_y));
    }

    SCAN_OPTIONS options;
    CROSSINGS rows, columns;
    RANGE box_x, box_y;
    GLYPH_BITMAP bitmap;
};

} // namespace

GLYPH_BITMAP scan_convert(const OUTLINE &outline, const SCAN_OPTIONS &options)
{
    if (outline.points.empty()) return {};
    RANGE x_range, y_range;
    for (const FONT_POINT &point : outline.points) {
        x_range.include(point.x);
        y_range.include(point.y);
    }
    if (std::min(x_range.low, y_range.low) < -MAX_REACH || std::max(x_range.high, y_range.high) > MAX_REACH) return {};

    SCAN_CONVERTER converter(x_range, y_range, options);
    outline.each_contour([&](int start, int count) { converter.add_contour(std::span(outline.points).subspan(start, count)); });
    return converter.fill_bitmap();
}

/// Each pixel gives about 1, 2, 3, 2 and 1 ninths of its value to five pixels. The shares are sums of halves, eighths and so on,
/// chosen so that a full pixel stays full.
void widen_filter(GLYPH_BITMAP &bitmap)
{
    const int width = bitmap.width + 4;
    std::vector<uint8_t> wider(size_t(width) * bitmap.height);
    for (size_t i = 0; i < bitmap.pixels.size(); i++) {
        const int value = bitmap.pixels[i];
        const int outer = value / 8 - value / 64;
        const int centre = (value + 1) / 2 - (value + 15) / 32 - (value + 4) / 8 - value / 64;
        size_t at = i / bitmap.width * width + i % bitmap.width;
        for (const int share : {outer, centre - outer, centre, centre - outer, outer}) wider[at++] += uint8_t(share);
    }
    bitmap.pixels = std::move(wider);
    bitmap.width = bitmap.row_bytes = width;
    bitmap.left -= 2;
}
