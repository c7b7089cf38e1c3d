// Adjusts the points of one glyph to whole pixels, first along x and then along y. Tops, feet and strokes are placed first, and
// the other points follow them.
//
// `GLYPH_FITTING::run` has the steps. An ENTRY is a point that a rule places: the end of a letter, or one side of a stroke.
// `place_entries` takes them from the lowest to the highest, and puts each at its distance from earlier ones. An entry in a zone (a
// height that many letters share) has a fixed place. If the distances don't lead there, the entries since the last fixed one are
// placed again with another scale (FIT).
//
// For example the "E" of the small font at a size of 12 pixels. Along y its entries are the sides of the three bars. Their places
// are in 64ths of a pixel, so after this each bar is exactly one row of pixels:
//
//     side             before      after
//     foot                  0          0   fixed by the zone CAPITAL_FEET
//     lower bar            64         64   one stroke above the foot, its partner
//     middle bar     267, 330   256, 320   by its distance from the sides below, then one stroke
//     upper bar           496        512   by its distance, at the scale (FIT) at which the top arrives in its zone
//     top                 560        576   fixed by the zone CAPITALS
//
// Many limits are parts of `units_per_em`, the size of the font in font units. At 12 pixels, a hundredth of it is about an eighth
// of a pixel.
//
// The game's own fonts are drawn in this way. To see what a change does to them, compare the pictures that the screen tests keep
// in the folder FENBROOK_SHOTS.
#include "engine/font/auto_hinter.h"
#include "engine/font/outline_analysis.h"

#include <cmath>
#include <optional>

namespace {

using POINT = ANALYSED_POINT;
constexpr int NONE = -1;
constexpr int FARTHEST_TO_ZONE = 96, FARTHEST_TO_STANDARD_WIDTH = 42; ///< in 64ths of a pixel

/// Moves `place` to `target`, but not farther than `most`.
int towards(int place, int target, int most) { return place + std::clamp(target - place, -most, most); }

} // namespace

/// The work on one glyph.
class GLYPH_FITTING
{
public:
    GLYPH_FITTING(const AUTO_HINTER &font, HINTED_OUTLINE &outline, bool figure, bool in_grey)
        : hinter(font), glyph(outline), is_figure(figure), grey(in_grey), old_places(outline.places),
          is_placed(outline.units.size())
    {
        OUTLINE shape;
        for (size_t i = 0; i < glyph.count(); i++) shape.points.push_back({glyph.units[i], bool(glyph.on_curve[i])});
        shape.contour_ends = glyph.contour_ends;
        analysis = analyse_outline(shape, hinter.units_per_em);
        // The phantom points at the end have no shape. They are the glyph's origin, its advance (where the next glyph begins) and
        // two that are not used.
        analysis.points.resize(glyph.units.size());
    }

    void run()
    {
        for (const bool upward : {false, true}) {
            use_axis(upward);
            place_advance_of_figure();
            collect_entries();
            place_entries();
            if (!upward) balance_advance();
            place_candidates();
            pull_others_along();
        }
    }

private:
    /// A point that is placed by a rule.
    struct ENTRY {
        int point;
        int partner = NONE; ///< the point on the other side of the stroke
        bool snaps = false; ///< true if it goes to the height of a zone, if there is one
        std::optional<int> zone_place{};
        bool only_rounds = false; ///< true if it is only rounded, and no zone is used
        bool placed = false;
    };

    /// After this, `unit`, `place` and `old_place` are coordinates along x, or along y if `upward`.
    void use_axis(bool upward)
    {
        vertical = upward;
        axis = upward ? &FONT_POINT::y : &FONT_POINT::x;
        side = upward ? &FONT_POINT::x : &FONT_POINT::y;
        is_placed.assign(is_placed.size(), false);
    }
    size_t advance_point() const { return glyph.count() + 1; }
    size_t origin_point() const { return glyph.count(); }
    int unit(int point) const { return glyph.units[size_t(point)].*axis; }
    int &place(int point) { return glyph.places[size_t(point)].*axis; }
    int old_place(int point) const { return old_places[size_t(point)].*axis; }
    const POINT &analysed(int point) const { return analysis.points[size_t(point)]; }
    int scaled(int units) const { return hinter.scaled(units, vertical ? hinter.size.y : hinter.size.x); }

    // ---- The two rules

    /// The width of a stroke in 64ths of a pixel. Without shades of grey it is near the usual width of the font, in whole
    /// pixels, and at least one. With them, upright strokes keep their own width unless they are very thin. Level ones are
    /// rounded if they are thicker than half a pixel, except in a large font.
    int stem_width(int units) const
    {
        const auto &widths = vertical ? hinter.hints.level_stems : hinter.hints.upright_stems;
        const auto &places = vertical ? hinter.level_places : hinter.upright_places;
        const int plain = std::abs(scaled(units));
        int width = plain, nearest = INT32_MAX;
        for (size_t i = 0; i < widths.size(); i++) {
            const int difference = std::abs(std::abs(units) - widths[i]);
            if (widths[i] == 0 || difference > widths[i] / 2 || difference >= nearest) continue;
            nearest = difference;
            width = towards(plain, places[i], FARTHEST_TO_STANDARD_WIDTH);
        }
        constexpr int THIN = 16, HALF_A_PIXEL = 32, WORTH_A_PIXEL = 35;
        if (grey && !vertical) {
            if (plain >= HALF_A_PIXEL) return plain;
            return plain <= THIN ? 2 * plain : HALF_A_PIXEL;
        }
        if (grey) return width > WORTH_A_PIXEL && !hinter.large_font ? round_to_pixel(width) : plain;
        width = round_to_pixel(width);
        return width == 0 ? ONE_PIXEL : width;
    }
    int place_across_stem(int from, int point)
    {
        const int distance = unit(point) - unit(from), width = stem_width(distance);
        return place(from) + (distance < 0 ? -width : width);
    }

    /// The common height of the font's letters to which this point belongs, or nothing.
    std::optional<int> find_zone_place(int point) const
    {
        using enum GLOBAL_HINTS::ZONE;
        const int units_per_em = hinter.units_per_em, height = unit(point);
        if (!vertical || !(analysed(point).flags & POINT::Y_EXTREMUM)) return {};
        std::optional<int> found;
        int nearest = units_per_em / 66; // a point that is farther away from a zone does not belong to it
        for (int zone = 0; zone < GLOBAL_HINTS::ZONES; zone++) {
            const HEIGHT_ZONE &heights = hinter.hints.zones[size_t(zone)], &places = hinter.zone_places[size_t(zone)];
            // A zone above a quarter of the em is for tops, a lower one for feet.
            const bool wants_top = heights.flat > units_per_em / 4, is_top = analysed(point).flags & POINT::HIGHEST;
            if (wants_top != is_top || (zone == FIGURES || zone == FIGURE_FEET) != is_figure) continue;
            const auto consider = [&](int units, int pixels) {
                const int distance = std::abs(units - height);
                if (distance > nearest || (found && distance == nearest)) return;
                nearest = distance;
                found = pixels;
            };
            consider(heights.flat, places.flat);
            if (analysed(point).flags & POINT::ROUND_IN_Y && !ends_long_edge(point)) consider(heights.beyond(), places.beyond());
        }
        return found;
    }
    bool ends_long_edge(int point) const
    {
        const auto is_long = [&](int neighbour) {
            return glyph.on_curve[size_t(point)] && glyph.on_curve[size_t(neighbour)] && unit(neighbour) == unit(point) &&
                   std::abs(glyph.units[size_t(neighbour)].*side - glyph.units[size_t(point)].*side) > hinter.units_per_em / 16;
        };
        return is_long(analysed(point).next) || is_long(analysed(point).previous);
    }
    int zone_target(const ENTRY &entry) const
    {
        const int old = old_place(entry.point);
        return round_to_pixel(entry.zone_place ? towards(old, *entry.zone_place, FARTHEST_TO_ZONE) : old);
    }

    // ---- Which points are placed

    /// Places the advance of figures, and of all glyphs of a large font, before their strokes, so that figures are equally wide.
    /// It is in whole pixels only without shades of grey.
    void place_advance_of_figure()
    {
        if (vertical || (!is_figure && !hinter.large_font)) return;
        const int origin = int(origin_point()), advance = int(advance_point());
        place(origin) = round_to_pixel(place(origin));
        place(advance) = place_across_stem(origin, advance);
    }

    /// Collects the sides of strokes, the extrema with a straight edge, and the points in zones.
    void collect_entries()
    {
        entries.clear();
        const int stem_axis = vertical ? STEM::WIDTH_IN_Y : STEM::WIDTH_IN_X;
        for (const STEM &stem : analysis.stems) {
            if (stem.axis != stem_axis) continue;
            const FONT_POINT a = glyph.units[size_t(stem.point)], b = glyph.units[size_t(stem.partner)];
            // The two points may be far apart along the stroke. Then each side is placed by itself.
            const bool is_across = std::abs(b.*axis - a.*axis) > std::abs(b.*side - a.*side) / 8;
            entries.push_back({stem.point, is_across ? stem.partner : NONE});
            entries.push_back({stem.partner, is_across ? stem.point : NONE});
        }
        const int extremum = vertical ? POINT::Y_EXTREMUM : POINT::X_EXTREMUM;
        const int edge = vertical ? POINT::LEVEL_OUT | POINT::LEVEL_IN : POINT::UPRIGHT_OUT | POINT::UPRIGHT_IN;
        std::vector<int> extrema;
        for (int point = 0; point < int(glyph.count()); point++) {
            if (vertical && analysed(point).flags & POINT::HINTED_IN_Y && find_zone_place(point))
                entries.push_back({point, NONE, true});
            if (!(analysed(point).flags & extremum) || !(analysed(point).flags & edge)) continue;
            extrema.push_back(point);
            entries.push_back({point});
        }
        if (!extrema.empty()) {
            const auto [lowest, highest] = std::ranges::minmax(extrema, {}, [&](int point) { return unit(point); });
            snaps_all = snaps_all || (!vertical && hinter.large_font && is_intricate(int(extrema.size())));
            entries.push_back({lowest, NONE, snaps_all || vertical});
            entries.push_back({highest, NONE, snaps_all || vertical});
        }
        if (!vertical && !is_figure && !hinter.large_font) {
            entries.push_back({int(origin_point())});
            entries.push_back({int(advance_point())});
        }
        merge_clusters();
    }

    /// True for a glyph with many parts in a large font. Its ends should be on whole pixels. The game's rule: `value` is a
    /// polynomial of the numbers of its contours (`a`), points (`b`) and extrema (`c`). Its factors, in 1024ths, mean nothing by
    /// themselves: to change the result for some glyphs, change `is_simple` instead.
    bool is_intricate(int extrema) const
    {
        const int contours = std::min(int(glyph.contour_ends.size()), 16), last = std::min(int(glyph.count()) - 1, 303);
        const int turns = extrema % 64; // the factors were fitted to a counter that begins again at 0 after 63
        const int a = 354 * contours - 1257, b = 18 * last - 1372, c = 81 * turns - 1270;
        const auto times = [](int x, int y) { return (x * y) >> 10; };
        const int aa = times(a, a), bb = times(b, b), cc = times(c, c), ab = times(a, b);
        int value = 567 + times(a, 364) - times(b, 128) + times(c, 940);
        value += times(ab, 64) + times(times(a, c), 100) + times(times(b, c), 370);
        value -= times(aa, 307) + times(bb, 140) + times(cc, 685);
        value += times(times(aa, a), 57) + times(times(cc, c), 87) - times(times(ab, c), 78) + times(times(bb, b), 4);
        const bool is_simple = contours < 4 && turns < 15 && last < 87 && turns < 5 * contours;
        return value > 0 && !(value < 333 && is_simple);
    }

    /// Combines points that are very close to each other. Only one of them is placed by a rule. With a greater limit, a thin stroke
    /// would lose one of its sides. With a smaller one, points that are nearly level could be rounded to different pixels.
    void merge_clusters()
    {
        std::ranges::stable_sort(entries, {}, [&](const ENTRY &entry) { return unit(entry.point); });
        std::vector<ENTRY> merged;
        int last = 0;
        for (ENTRY &entry : entries) {
            const bool same_cluster = !merged.empty() && unit(entry.point) - last <= hinter.units_per_em / 1000 + 1;
            last = unit(entry.point);
            if (entry.snaps) {
                if (snaps_all) entry.only_rounds = true;
                else entry.zone_place = find_zone_place(entry.point);
            }
            if (!same_cluster) {
                merged.push_back(entry);
                continue;
            }
            ENTRY &kept = merged.back();
            if (entry.point != kept.point) analysis.points[size_t(entry.point)].flags |= candidate_flag();
            if (kept.partner == NONE && entry.partner != NONE) {
                analysis.points[size_t(kept.point)].flags |= candidate_flag();
                kept.point = entry.point;
                kept.partner = entry.partner;
            }
            if (!kept.zone_place) kept.zone_place = entry.zone_place;
            kept.only_rounds = kept.only_rounds || entry.only_rounds;
        }
        entries = std::move(merged);
    }
    int candidate_flag() const { return vertical ? POINT::HINTED_IN_Y : POINT::HINTED_IN_X; }

    /// The index of the entry on the other side of the stroke, or NONE if it was merged with this one. Takes the nearest entry,
    /// because `merge_clusters` may have kept a neighbour in place of the partner itself.
    int partner_of(size_t index) const
    {
        const int partner = entries[index].partner;
        if (partner == NONE) return NONE;
        int best = NONE, nearest = hinter.units_per_em / 500 + 2;
        for (size_t other = 0; other < entries.size(); other++) {
            const int distance = std::abs(unit(entries[other].point) - unit(partner));
            if (other == index || distance >= nearest) continue;
            nearest = distance;
            best = int(other);
        }
        return best;
    }

    // ---- Placing the points

    /// The scale, in 4096ths, at which distances from the last fixed point are reproduced. It is corrected
    /// until the next zone fits.
    struct FIT {
        static constexpr int WHOLE = 4096, MOST_TRIES = 14;
        int scale = WHOLE, low = WHOLE / 2, high = 2 * WHOLE, tries = 0;

        void correct(bool too_low)
        {
            // The second try still has the first scale. It differs because `estimate` then relies more on the anchor.
            if (tries > 0 && too_low) {
                low = scale;
                scale = (scale + high) / 2;
            } else if (tries > 0) {
                high = scale;
                scale = (scale + low) / 2;
            }
            tries++;
        }
    };

    /// Puts an entry at `where` and marks it as placed.
    void settle(size_t index, int where)
    {
        place(entries[index].point) = where;
        entries[index].placed = true;
        is_placed[size_t(entries[index].point)] = true;
    }

    /// Places the entries between one fixed place and the next by their distances. If these don't lead exactly to the next fixed
    /// place, tries again with another scale.
    void place_entries()
    {
        if (entries.empty()) return;
        settle(0, has_fixed_place(0) ? zone_target(entries[0]) : round_to_pixel(old_place(entries[0].point)));
        size_t anchor = 0; // the last entry whose place is fixed
        while (true) {
            FIT fit;
            size_t next = place_up_to_next_fixed(anchor, fit);
            while (next < entries.size() && next > anchor + 1 && miss(next) != 0 && fit.tries < FIT::MOST_TRIES) {
                fit.correct(miss(next) < 0);
                for (size_t later = anchor + 1; later < entries.size(); later++) entries[later].placed = false;
                next = place_up_to_next_fixed(anchor, fit);
            }
            if (next == entries.size()) return;
            put_in_fixed_place(next, anchor);
            anchor = next;
        }
    }
    bool has_fixed_place(size_t index) const { return entries[index].zone_place || entries[index].only_rounds; }
    /// How far the entry is above its fixed place, in 64ths of a pixel. Negative if it is below.
    int miss(size_t index) { return place(entries[index].point) - zone_target(entries[index]); }

    /// Returns the index of the next entry whose place is fixed. After the last one, returns the number of entries.
    size_t place_up_to_next_fixed(size_t anchor, const FIT &fit)
    {
        for (size_t index = anchor + 1; index < entries.size(); index++) {
            if (!entries[index].placed) place_entry(index, anchor, fit);
            if (has_fixed_place(index) && !would_close_stem(index, anchor)) return index;
            place_partner(index, anchor);
        }
        return entries.size();
    }
    void put_in_fixed_place(size_t index, size_t anchor)
    {
        const bool missed = miss(index) != 0;
        settle(index, std::max(zone_target(entries[index]), place(entries[index - 1].point)));
        if (missed) spread_between(anchor, index);
        place_partner(index, index);
    }

    /// True if the two sides of a stroke would both get the height of the same zone. For example, the tail of a "g" may end
    /// at the height of a bracket.
    bool would_close_stem(size_t index, size_t anchor) const
    {
        return partner_of(index) == int(anchor) &&
               zone_target(entries[index]) == glyph.places[size_t(entries[anchor].point)].*axis;
    }

    void place_entry(size_t index, size_t anchor, const FIT &fit)
    {
        const int partner = partner_of(index), point = entries[index].point;
        int where;
        if (partner != NONE && entries[size_t(partner)].placed) where = place_across_stem(entries[size_t(partner)].point, point);
        else where = estimate(point, entries[choose_reference(index)].point, entries[anchor].point, fit);
        where = std::max(where, place(entries[index - 1].point));
        for (size_t later = index + 1; later < entries.size(); later++) {
            if (!entries[later].placed) continue;
            where = std::min(where, place(entries[later].point));
            break;
        }
        settle(index, where);
    }

    /// Usually the entry before this one. If that one is far away sideways and the entry before it is not, the earlier one.
    size_t choose_reference(size_t index) const
    {
        if (index < 2) return index - 1;
        const auto sideways = [&](size_t other) {
            return std::abs(glyph.units[size_t(entries[index].point)].*side - glyph.units[size_t(entries[other].point)].*side);
        };
        const int distance = unit(entries[index].point) - unit(entries[index - 1].point);
        const bool is_far_off = distance > 3 * (hinter.units_per_em / 100) + 1 && sideways(index - 1) > 2 * distance &&
                                sideways(index - 1) / 8 > sideways(index - 2);
        return index - (is_far_off ? 2 : 1);
    }

    /// The place of a point by its distances from the reference and from the anchor. The reference, which is nearer, counts twice
    /// unless the font is large.
    int estimate(int point, int reference, int anchor, const FIT &fit)
    {
        const auto from = [&](int other) {
            return place(other) + int(int64_t(scaled(unit(point) - unit(other))) * fit.scale / FIT::WHOLE);
        };
        const int by_reference = from(reference);
        int by_anchor = from(anchor);
        if (fit.tries == 0) by_anchor = towards(by_anchor, by_reference, ONE_PIXEL);
        const int sum = hinter.large_font ? (by_anchor + by_reference + 1) / 2 : (by_anchor + 2 * by_reference + 1) / 3;
        return round_to_pixel(sum);
    }

    /// Places the other side of the stroke, if it comes later, and what is between the two.
    void place_partner(size_t index, size_t anchor)
    {
        const int partner = partner_of(index);
        if (partner == NONE || entries[size_t(partner)].placed || size_t(partner) < index) return;
        int where =
            std::max(place_across_stem(entries[index].point, entries[size_t(partner)].point), place(entries[index].point));
        const auto next = std::find_if(entries.begin() + partner, entries.end(), [](const ENTRY &entry) { return entry.placed; });
        if (next != entries.end()) {
            // A stroke that would reach above the next placed entry moves down as a whole.
            const int excess = std::max(0, where - place(next->point));
            place(entries[index].point) -= excess;
            where -= excess;
        } else {
            forget_zones(anchor + 1, size_t(partner));
        }
        settle(size_t(partner), where);
        spread_between(index, size_t(partner));
    }

    /// Lets the entries inside a stroke follow its sides instead of their own zones.
    void forget_zones(size_t first, size_t end)
    {
        for (size_t index = first; index < end; index++) {
            entries[index].zone_place.reset();
            entries[index].only_rounds = false;
        }
    }

    /// Places the entries between two others in proportion to their distances.
    void spread_between(size_t first, size_t last)
    {
        const int from = entries[first].point, to = entries[last].point;
        for (size_t between = first + 1; between < last; between++) {
            const int where = share_of_way(entries[between].point, from, to);
            settle(between, grey ? where : round_to_pixel(where));
        }
    }
    int share_of_way(int point, int from, int to)
    {
        // Doubles, because the figures of a damaged font may be of any size.
        const double start = unit(from), whole = unit(to) - start, done = unit(point) - start,
                     way = double(place(to)) - place(from);
        return whole == 0 ? place(from) : saturated(place(from) + std::llround(done * way / whole));
    }

    /// Keeps the white space on both sides of a letter as close to the design as whole pixels allow.
    void balance_advance()
    {
        if (is_figure || hinter.large_font || glyph.count() == 0) return;
        const int origin = int(origin_point()), advance = int(advance_point());
        place(advance) = round_to_pixel(place(advance));
        // In 64ths of a pixel. Letters that lose more than a tenth of a pixel of white space seem to touch.
        constexpr int BEARABLE_LOSS = 7, HALF_A_PIXEL = 32, CLEARLY_MOVED = 25, NARROW = 3 * ONE_PIXEL;
        const auto bearings = [&](const std::vector<FONT_POINT> &places) {
            int left = INT32_MAX, right = INT32_MIN;
            for (size_t i = 0; i < glyph.count(); i++) {
                left = std::min(left, places[i].*axis);
                right = std::max(right, places[i].*axis);
            }
            return std::pair(left - places[size_t(origin)].*axis, places[size_t(advance)].*axis - right);
        };
        const auto [old_left, old_right] = bearings(old_places);
        const auto [left, right] = bearings(glyph.places);
        const bool overlaps_neighbours = old_left < -BEARABLE_LOSS || old_right < -BEARABLE_LOSS; // by design, like an italic "f"
        if (place(advance) - place(origin) < NARROW || overlaps_neighbours) return;
        // White space that was lost makes the letter a pixel wider. White space that was gained makes it a pixel narrower, if no
        // more than the bearable loss remains then. If it has only gone from the right to the left, the letter moves to the left.
        const int gained = left + right - old_left - old_right;
        if (gained < -(right >= HALF_A_PIXEL ? HALF_A_PIXEL : BEARABLE_LOSS)) place(advance) += ONE_PIXEL;
        else if (gained > ONE_PIXEL - BEARABLE_LOSS) place(origin) += ONE_PIXEL;
        else if (right < old_right && left > old_left + CLEARLY_MOVED) {
            place(origin) += ONE_PIXEL;
            place(advance) += ONE_PIXEL;
        }
    }

    // ---- The other points

    /// Places the points that matter along this axis and are no entries, in proportion between the two nearest entries.
    void place_candidates()
    {
        for (int point = 0; point < int(glyph.count()); point++) {
            if (is_placed[size_t(point)] || !(analysed(point).flags & candidate_flag())) continue;
            const auto is_placed_beside = [&](int neighbour) {
                return is_placed[size_t(neighbour)] && unit(neighbour) == unit(point);
            };
            if (is_placed_beside(analysed(point).next) || is_placed_beside(analysed(point).previous)) continue;
            for (size_t index = 1; index < entries.size(); index++) {
                const int from = entries[index - 1].point, to = entries[index].point;
                if (unit(point) < unit(from) || unit(point) > unit(to)) continue;
                place(point) = share_of_way(point, from, to);
                is_placed[size_t(point)] = true;
                break;
            }
        }
    }

    /// Places the points that are left, between the next placed points before and after them on the outline.
    void pull_others_along()
    {
        int start = 0;
        for (const int end : glyph.contour_ends) {
            std::vector<int> held;
            for (int point = start; point < end; point++)
                if (is_placed[size_t(point)]) held.push_back(point);
            for (size_t i = 0; i < held.size(); i++) {
                const int from = held[i], to = held[(i + 1) % held.size()];
                for (int point = analysed(from).next; point != to; point = analysed(point).next) follow(point, from, to);
            }
            start = end;
        }
    }
    void follow(int point, int from, int to)
    {
        const int64_t whole = old_place(to) - old_place(from);
        const int shift = place(from) - old_place(from);
        if (whole == 0) place(point) = old_place(point) + shift;
        else place(point) = int(place(from) + (old_place(point) - old_place(from)) * int64_t(place(to) - place(from)) / whole);
    }

    const AUTO_HINTER &hinter;
    HINTED_OUTLINE &glyph;
    const bool is_figure, grey;
    const std::vector<FONT_POINT> old_places;
    std::vector<bool> is_placed; ///< true for points that have been placed along this axis
    OUTLINE_ANALYSIS analysis;
    std::vector<ENTRY> entries; ///< in the order of their coordinates, lowest first
    bool vertical = false;
    bool snaps_all = false; ///< true for an intricate glyph, whose ends are only rounded: no zone is used
    int32_t FONT_POINT::*axis = &FONT_POINT::x, FONT_POINT::*side = &FONT_POINT::y;
};

void AUTO_HINTER::hint(HINTED_OUTLINE &glyph, bool is_figure, bool grey) const
{
    if (glyph.count() > 1) GLYPH_FITTING(*this, glyph, is_figure, grey).run();
}
