#include "engine/font/sharpen.h"

#include <map>

namespace {

using AXIS = int32_t FONT_POINT::*;

constexpr size_t MAX_EDGES = 200;

/// A piece of outline that runs square to the axis. Round shapes have them too, between the control points of their extremes.
struct EDGE {
    int position, from, to;
    bool ink_above;
};

struct STEM {
    int low, high, length;
};

std::vector<EDGE> find_edges(const OUTLINE &outline, AXIS axis)
{
    const bool is_x = axis == &FONT_POINT::x;
    const AXIS other = is_x ? &FONT_POINT::y : &FONT_POINT::x;
    std::vector<EDGE> edges;
    outline.each_contour([&](int start, int count) {
        for (int i = 0; i < count && edges.size() < MAX_EDGES; i++) {
            const FONT_POINT &a = outline.points[start + i], &b = outline.points[start + (i + 1) % count];
            if (std::abs(a.*axis - b.*axis) > 1 || std::abs(a.*other - b.*other) < ONE_PIXEL / 3) continue;
            edges.push_back({a.*axis, std::min(a.*other, b.*other), std::max(a.*other, b.*other), (b.*other > a.*other) == is_x});
        }
    });
    return edges;
}

/// Pairs of edges that face each other across ink, the longest first.
std::vector<STEM> find_stems(const std::vector<EDGE> &edges, int widest)
{
    std::vector<STEM> stems;
    for (const EDGE &low : edges) {
        for (const EDGE &high : edges) {
            const int width = high.position - low.position, shared = std::min(low.to, high.to) - std::max(low.from, high.from);
            if (low.ink_above && !high.ink_above && width > 0 && width <= widest && shared > 0)
                stems.push_back({low.position, high.position, shared});
        }
    }
    std::stable_sort(stems.begin(), stems.end(), [](const STEM &a, const STEM &b) { return a.length > b.length; });
    return stems;
}

/// Whole pixels where that changes little: a stem of one and a half would turn the whole font light or bold.
int fitted_width(int width)
{
    if (width < ONE_PIXEL) return ONE_PIXEL;
    return std::abs(round_to_pixel(width) - width) <= ONE_PIXEL / 4 ? round_to_pixel(width) : width;
}

/// Positions that have been given a new place. All others move in proportion between them.
class ANCHORS
{
public:
    bool has(int position) const { return places.contains(position); }

    /// Refused when it would turn the order of two anchors round.
    void add(int position, int place)
    {
        const auto next = places.lower_bound(position);
        if (next != places.end() && next->second < place) return;
        if (next != places.begin() && std::prev(next)->second > place) return;
        places.emplace(position, place);
    }

    int place_of(int position) const
    {
        if (places.empty()) return position;
        const auto next = places.lower_bound(position);
        if (next == places.begin()) return position + next->second - next->first;
        const auto [from, from_place] = *std::prev(next);
        if (next == places.end()) return position + from_place - from;
        return from_place + int(int64_t(position - from) * (next->second - from_place) / (next->first - from));
    }

private:
    std::map<int, int> places;
};

void anchor_stem(ANCHORS &anchors, const STEM &stem, bool follow_others)
{
    const int width = fitted_width(stem.high - stem.low);
    if (anchors.has(stem.low)) return anchors.add(stem.high, anchors.place_of(stem.low) + width);
    if (anchors.has(stem.high)) return anchors.add(stem.low, anchors.place_of(stem.high) - width);

    // One of its sides goes onto the grid: the one that has the shorter way.
    const int middle = (stem.low + stem.high) / 2;
    const int low = (follow_others ? anchors.place_of(middle) : middle) - width / 2;
    const int by_low = round_to_pixel(low) - low, by_high = round_to_pixel(low + width) - (low + width);
    const int place = low + (std::abs(by_low) <= std::abs(by_high) ? by_low : by_high);
    anchors.add(stem.low, place);
    anchors.add(stem.high, place + width);
}

void fit_axis(OUTLINE &outline, AXIS axis, int pixels_per_em, ANCHORS anchors)
{
    const int widest_stem = pixels_per_em * ONE_PIXEL / 5;
    for (const STEM &stem : find_stems(find_edges(outline, axis), widest_stem))
        anchor_stem(anchors, stem, axis == &FONT_POINT::y);
    for (FONT_POINT &point : outline.points) point.*axis = anchors.place_of(point.*axis);
}

/// Round letters overshoot a level a little. At these sizes that is only a blur, so they end on it too.
ANCHORS anchor_levels(const OUTLINE &outline, int pixels_per_em, std::span<const int> levels)
{
    const int overshoot = pixels_per_em * ONE_PIXEL / 50 + 1;
    ANCHORS anchors;
    for (const int level : levels) {
        const int place = round_to_pixel(level + (level > 0 ? ONE_PIXEL / 8 : 0)); // in doubt taller
        for (const FONT_POINT &point : outline.points)
            if (std::abs(point.y - level) <= overshoot) anchors.add(point.y, place);
    }
    return anchors;
}

} // namespace

void sharpen_outline(OUTLINE &outline, int pixels_per_em, std::span<const int> levels)
{
    fit_axis(outline, &FONT_POINT::y, pixels_per_em, anchor_levels(outline, pixels_per_em, levels));
    fit_axis(outline, &FONT_POINT::x, pixels_per_em, {});
}
