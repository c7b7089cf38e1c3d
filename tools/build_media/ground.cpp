// Stands, crowds, roofs and floodlights. Lengths are in metres, and most numbers were chosen by eye (scenery.h).
#include "tools/build_media/scenery.h"

namespace {

constexpr float ROW_DEPTH = 0.8f, SEAT_WIDTH = 0.55f;
constexpr COLOUR CONCRETE = grey(0.16f), STEEL = grey(0.2f), LAMP_LIGHT{0.9f, 0.95f, 1.0f};

/// One side of a piece of a stand: where the front row begins, and the direction from there to the back.
struct FLANK {
    VEC front, back;

    VEC at(float depth, float height) const { return front + back * depth + up(height); }
};

/// A straight piece of a stand. `build` adds its parts from the front to the back. `depth` and `height` are its size so far.
class STAND
{
public:
    STAND(STAGE &its_stage, const KIT &its_kit, float its_attendance, FLANK its_left, FLANK its_right)
        : stage(its_stage), kit(its_kit), attendance(its_attendance), left(its_left), right(its_right),
          along(unit(right.front - left.front)), number(whole(left.front.x * 7 + left.front.z * 131))
    {
        const VEC facing = unit(up(0.8f) - left.back - right.back);
        light = stage.lit(grey(stage.light.floodlit ? 0.55f : 0.8f), facing);
    }

    void build(int lower_rows, int upper_rows, bool roof_lamps)
    {
        add_boards();
        add_tier(lower_rows, 0.42f, 1.0f, upper_rows ? 0.5f : 0.22f);
        if (upper_rows) {
            add_balcony();
            add_tier(upper_rows, 0.6f, 0.7f, 0.16f);
        }
        add_roof(roof_lamps);
    }

private:
    STAGE::CORNERS strip(float from_depth, float from_height, float to_depth, float to_height) const
    {
        return {left.at(from_depth, from_height), right.at(from_depth, from_height), right.at(to_depth, to_height),
                left.at(to_depth, to_height)};
    }

    /// Floodlights are inside the ground, so stands cast no shadows in their light.
    void cast_shadow(const STAGE::CORNERS &corners)
    {
        if (!stage.light.floodlit) stage.cast_shadow(corners);
    }

    /// Advertising boards: coloured areas with something like letters.
    void add_boards()
    {
        static constexpr COLOUR COLOURS[] = {paint(190, 40, 40), paint(30, 60, 150), grey(0.6f), paint(20, 25, 45),
                                             paint(200, 170, 50)};
        stage.face(strip(-1.5f, 0, -1.5f, 0.9f), [&](VEC point) {
            const float position = dot(point, along) / 6, within = position - whole(position);
            const int kind = int(chance(whole(position), number) * 5);
            const bool letter = within > 0.15f && within < 0.85f && std::abs(point.y - 0.45f) < 0.2f &&
                                chance(whole(position * 44), whole(point.y * 7.5f), kind) < 0.75f &&
                                whole(position * 44) % 3 != 0;
            return mix(COLOURS[kind], kind == 2 || kind == 4 ? grey(0.03f) : grey(0.7f), letter * 0.7f) * light * 0.9f;
        });
        stage.face(strip(-1.5f, 0.02f, 0, 0.02f), CONCRETE * light * 0.4f);
        stage.face(strip(0, 0, 0, height + 0.3f), CONCRETE * light * 0.6f);
    }

    COLOUR clothes(int seat, int row) const
    {
        const float pick = chance(seat, row, number + 1);
        if (pick < 0.36f) return kit.shirt * (0.5f + pick);
        if (pick < 0.5f) return kit.trim * 0.55f;
        return COLOUR{0.05f, 0.055f, 0.075f} * (0.3f + 2.2f * chance(seat, row, 5)) +
               COLOUR{0.05f, 0.02f, 0} * chance(seat, row, 6);
    }

    /// The colour of a row of seats, seen from the front. `across` is a distance in seats, `above` the height over
    /// the row's floor in metres.
    std::optional<COLOUR> row_at(float across, float above, int row) const
    {
        const int seat = whole(across);
        // A gangway takes two of 28 seats.
        if ((seat % 28 + 28) % 28 < 2) return above < 0.3f ? std::optional(CONCRETE * 1.3f) : std::nullopt;
        const float middle = (across - seat - 0.5f) * SEAT_WIDTH;
        if (chance(seat, row, number) < attendance) {
            const float x = middle + 0.1f * (chance(seat, row, 2) - 0.5f), shoulders = 0.72f + 0.3f * chance(seat, row, 3);
            const float head = above - shoulders - 0.12f;
            if (length(x, head * 0.85f) < 0.095f)
                return head > 0.04f ? paint(55, 40, 30) : paint(200, 150, 120) * (0.3f + 0.6f * chance(seat, row, 4));
            if (length(x, std::max(above - shoulders + 0.2f, 0.0f)) < 0.23f)
                return clothes(seat, row) * (0.35f + 0.7f * above / shoulders);
        }
        // The seat. In some rows it has the second colour of the kit.
        if (above > 0.66f || std::abs(middle) > 0.24f) return std::nullopt;
        return (row % 12 == 8 || row % 12 == 9 ? kit.trim * 0.7f : kit.shirt) * (0.12f + 0.9f * above * above);
    }

    /// Adds rows of seats. The light changes from `front_light` to `back_light`, which is under the roof or the next tier.
    void add_tier(int rows, float rise, float front_light, float back_light)
    {
        const float front_depth = depth, front_height = height;
        for (int row = 0; row < rows; row++) {
            const COLOUR row_light = light * mix(front_light, back_light, ramp(0.1f, 0.9f, float(row) / rows));
            stage.face(strip(depth, height, depth, height + 1.3f), [&](VEC point) -> std::optional<COLOUR> {
                const std::optional<COLOUR> colour =
                    row_at(dot(point, along) / SEAT_WIDTH, point.y - height, row + int(front_depth));
                return colour ? std::optional(*colour * row_light) : std::nullopt;
            });
            depth += ROW_DEPTH;
            height += rise;
        }
        stage.face(strip(front_depth, front_height, depth, height), CONCRETE * light * 0.2f);
        cast_shadow(strip(front_depth, front_height, depth, height));
    }

    /// Adds the boxes between the two tiers, and the front of the upper tier.
    void add_balcony()
    {
        stage.face(strip(depth, height, depth, height + 3), [&](VEC point) {
            const float position = dot(point, along) / 3;
            const bool window = position - whole(position) > 0.12f && point.y > height + 1.2f && point.y < height + 2.6f;
            return window ? COLOUR{0.16f, 0.11f, 0.05f} * (0.1f + chance(whole(position), number)) : grey(0.01f);
        });
        stage.face(strip(depth, height + 3, depth - 2, height + 3), CONCRETE * light * 0.1f);
        depth -= 2;
        height += 3.8f;
        stage.face(strip(depth - 0.1f, height - 0.8f, depth - 0.1f, height + 0.5f),
                   mix(kit.shirt, CONCRETE, 0.4f) * light * 0.6f);
    }

    void add_roof(bool with_lamps)
    {
        const float eaves = height + 3.5f, front = depth * 0.2f, lip = eaves + depth * 0.08f;
        stage.face(strip(depth, 0, depth, eaves), [&](VEC point) {
            const bool gap = point.y > height + 1.9f && point.y < height + 2.8f && whole(dot(point, along) * 2) % 8 != 0;
            return gap ? stage.light.horizon * 0.3f : CONCRETE * light * 0.12f;
        });
        stage.face(strip(front, lip, front, lip + 1.1f), mix(kit.shirt, grey(0.4f), 0.7f) * light * 0.55f);
        stage.face(strip(front, lip + 1.1f, depth, eaves + 0.5f),
                   [&](VEC point) { return STEEL * stage.light.ambient * (whole(dot(point, along) * 0.8f) % 2 ? 0.5f : 0.42f); });
        stage.face(strip(front, lip, depth, eaves), STEEL * light * 0.1f);
        cast_shadow(strip(front, lip + 1.1f, depth, eaves));
        cast_shadow(strip(depth, 0, depth, eaves));

        const int bays = std::max(1, int(length(right.front - left.front) / 8));
        for (int bay = 0; bay < bays; bay++) {
            const FLANK frame{mix(left.front, right.front, float(bay) / bays), mix(left.back, right.back, float(bay) / bays)};
            const VEC tip = frame.at(front, lip), mast = frame.at(depth, eaves + depth * 0.28f);
            stage.rod(tip - up(0.2f), frame.at(depth - 0.3f, eaves - 1), 0.2f, STEEL * 0.35f);
            if (!with_lamps) continue;
            stage.rod(frame.at(depth, eaves), mast, 0.25f, STEEL * 1.5f);
            stage.rod(mast, tip + up(1.1f), 0.12f, STEEL * 1.5f);
            if (stage.light.floodlit) add_roof_lamps(frame.at(front - 0.6f, lip + 0.2f));
        }
    }

    void add_roof_lamps(VEC place)
    {
        if (stage.camera.position.y > place.y) return;
        for (const float offset : {-1.0f, 0.0f, 1.0f}) stage.lamp(place + along * offset, 0.3f, LAMP_LIGHT * 5);
        stage.lamp(place, 3.5f, LAMP_LIGHT * 0.13f);
    }

    STAGE &stage;
    const KIT &kit;
    float attendance;
    FLANK left, right;
    VEC along;
    int number;                     ///< for `chance`: gives each piece its own crowd and boards
    COLOUR light;                   ///< the light on the stand
    float depth = 0, height = 0.6f; ///< the size of what has been built so far
};

void add_pylon(STAGE &stage, VEC foot, float height)
{
    const VEC toward = unit(foot * -1), side = cross(up(1), toward);
    const auto leg = [&](int which, float share) {
        const VEC out = which % 2 ? side : toward;
        return foot + out * (mix(2.2f, 0.7f, share) * (which % 4 < 2 ? 1 : -1)) + up(height * share);
    };
    constexpr int STOREYS = 10;
    for (int which = 0; which < 4; which++) {
        stage.rod(leg(which, 0), leg(which, 1), 0.14f, STEEL * 0.5f);
        for (int storey = 0; storey < STOREYS; storey++)
            stage.rod(leg(which, float(storey) / STOREYS), leg(which + 1, float(storey + 1) / STOREYS), 0.08f, STEEL * 0.5f);
    }
    const auto on_head = [&](float across, float high) {
        return foot + toward * (1 + high * 0.3f) + side * across + up(height + high);
    };
    stage.face({on_head(-3.4f, -0.3f), on_head(3.4f, -0.3f), on_head(3.4f, 4.6f), on_head(-3.4f, 4.6f)},
               stage.lit(STEEL * 0.25f, toward));
    for (int lamp = 0; lamp < 20; lamp++) {
        const VEC place = on_head((lamp % 5 - 2) * 1.3f, 0.4f + lamp / 5 * 1.15f) + toward * 0.3f;
        stage.rod(place, place, 0.42f, stage.light.floodlit ? grey(8) : grey(0.5f));
    }
    if (!stage.light.floodlit) return;
    stage.lamp(on_head(0, 2) + toward, 3.5f, LAMP_LIGHT * 0.5f);
    stage.lamp(on_head(0, 2) + toward, 16, LAMP_LIGHT * 0.12f);
}

void add_bowl(STAGE &stage, const KIT &kit, float attendance)
{
    constexpr int CORNER_PIECES = 4;
    std::vector<FLANK> flanks;
    for (int corner = 0; corner < 4; corner++) {
        const VEC centre{corner == 0 || corner == 3 ? 50.0f : -50.0f, 0, corner < 2 ? 31.0f : -31.0f};
        for (int piece = 0; piece <= CORNER_PIECES; piece++) {
            const float angle = (corner + float(piece) / CORNER_PIECES) * PI / 2;
            const VEC back{std::cos(angle), 0, std::sin(angle)};
            flanks.push_back({centre + back * 10, back});
        }
    }
    for (size_t i = 0; i < flanks.size(); i++)
        STAND(stage, kit, attendance, flanks[i], flanks[(i + 1) % flanks.size()]).build(20, 18, true);
}

void add_four_stands(STAGE &stage, const KIT &kit, float attendance, bool small)
{
    for (const float side : {-1.0f, 1.0f}) {
        const VEC end{side, 0, 0}, flank{0, 0, side};
        const float half = small ? 30 : 52;
        STAND(stage, kit, attendance, {flank * 41 - end * half, flank}, {flank * 41 + end * half, flank})
            .build(small ? 10 : 16, small ? 0 : 11, false);
        STAND(stage, kit, attendance, {end * 60 - flank * 33, end}, {end * 60 + flank * 33, end}).build(small ? 6 : 22, 0, false);
        for (const float z : {-46.0f, 46.0f}) add_pylon(stage, {side * 64, 0, z}, small ? 24 : 34);
    }
    add_trees(stage, 105);
}

} // namespace

void add_ground(STAGE &stage, GROUND kind, const KIT &kit, float attendance)
{
    if (kind == GROUND::BOWL) add_bowl(stage, kit, attendance);
    else add_four_stands(stage, kit, attendance, kind == GROUND::SMALL);
}

/// Adds three rings of trees. The haze makes the far ones paler.
void add_trees(STAGE &stage, float distance)
{
    constexpr int PIECES = 24;
    for (int ring = 0; ring < 3; ring++) {
        const float radius = distance * (1 + ring * ring * 0.45f + ring * 0.2f), tallest = 15 + ring * ring * 5.0f;
        const auto corner = [&](int piece) {
            return VEC{std::cos(piece * 2 * PI / PIECES), 0, std::sin(piece * 2 * PI / PIECES)} * radius;
        };
        const auto foliage = [&](VEC point) -> std::optional<COLOUR> {
            const float around = std::atan2(point.z, point.x) * radius + ring * 300,
                        leaves = rough_noise(around * 0.55f, point.y * 0.55f);
            const float crown = tallest * (0.1f + 0.75f * noise(around * 0.11f, ring) * (0.5f + 0.5f * noise(around * 0.03f, 9)));
            if (point.y > crown + (leaves - 0.4f) * 5) return std::nullopt;
            return COLOUR{0.025f, 0.05f, 0.02f} * stage.light.ambient * (0.2f + 2 * leaves * leaves);
        };
        for (int piece = 0; piece < PIECES; piece++)
            stage.face({corner(piece), corner(piece + 1), corner(piece + 1) + up(tallest), corner(piece) + up(tallest)}, foliage);
    }
}
