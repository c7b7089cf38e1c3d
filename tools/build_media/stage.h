// A small three-dimensional stage: flat faces and round rods on a floor under a sky, seen through a camera.
#pragma once

#include "tools/build_media/image.h"

#include <functional>

struct CAMERA {
    VEC position, target;
    float zoom = 1;  ///< focal length in picture widths
    float focus = 0; ///< the distance that is sharp; 0: all are
};

/// The hour and the weather.
struct LIGHT {
    COLOUR zenith, horizon, cloud;
    float cloudiness;
    VEC to_sun;
    COLOUR sun, ambient;
    float visibility; ///< metres after which half of a thing's colour is haze
    bool floodlit = false;
    enum { DRY, RAIN, SNOW } weather = DRY;
};

class STAGE
{
public:
    /// The light that leaves a face at a point; none where it has a hole.
    using SURFACE = std::function<std::optional<COLOUR>(VEC point)>;
    /// The floor's own colour at a point. `blur` is the way to the point that the next row of pixels sees.
    using FLOOR = std::function<COLOUR(VEC point, VEC blur)>;
    using CORNERS = std::vector<VEC>;
    /// What a round thing looks like where its surface points that way.
    using SKIN = std::function<COLOUR(VEC normal)>;

    STAGE(const CAMERA &camera, const LIGHT &light);

    COLOUR lit(COLOUR colour, VEC normal) const;
    /// Flat and convex. Drawing near things first saves work.
    void face(const CORNERS &corners, const SURFACE &surface);
    void face(const CORNERS &corners, COLOUR light);
    void box(VEC low, VEC high, COLOUR colour);
    /// With round ends; a ball when both are one point.
    void rod(VEC from, VEC to, float radius, const SKIN &skin);
    void rod(VEC from, VEC to, float radius, COLOUR colour);
    /// Finer than a pixel: nets, wires.
    void thread(VEC from, VEC to, float thickness, COLOUR light);
    void lamp(VEC position, float glare_radius, COLOUR light);
    void cast_shadow(const CORNERS &corners);
    void cast_shadow(VEC from, VEC to, float radius);
    /// A dark patch below a thing, whatever the light.
    void contact_shadow(VEC foot, float radius);

    /// Fills in what the things have left free.
    void finish(const FLOOR &floor);
    /// What has been drawn where a point appears: for reflections.
    COLOUR seen_at(VEC point) const;
    IMAGE photograph() const;

    const CAMERA camera;
    const LIGHT light;

private:
    /// The stage is drawn twice as fine as the picture.
    static constexpr int FINE = 2, WIDTH = SCREEN_WIDTH * FINE, HEIGHT = SCREEN_HEIGHT * FINE;
    struct THREAD {
        VEC from, to;
        float thickness;
        COLOUR light;
    };
    struct LAMP {
        VEC position;
        float radius;
        COLOUR light;
    };

    VEC to_view(VEC point) const;
    VEC to_screen(VEC view) const;
    VEC ray(int x, int y) const;
    template <class VISIT> void each_pixel_of(const CORNERS &corners, VISIT visit) const;
    void put(int x, int y, float distance, COLOUR colour);
    COLOUR sky(VEC direction) const;
    void draw_thread(const THREAD &thread);
    void defocus(IMAGE &image) const;

    VEC forward, right, upward;
    float focal;
    IMAGE frame{WIDTH, HEIGHT};
    std::vector<float> depth, darkness;
    std::vector<uint8_t> in_shadow;
    std::vector<THREAD> threads;
    std::vector<LAMP> lamps;
};
