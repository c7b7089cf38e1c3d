// A simple three-dimensional scene: flat faces and round rods on a floor under a sky, seen through a camera.
//
// Add the objects first. Then call `finish`, which draws floor and sky where there is no object, and `photograph`,
// which returns the picture.
#pragma once

#include "tools/build_media/image.h"

#include <functional>

struct CAMERA {
    VEC position, target;
    float zoom = 1;  ///< focal length, in widths of the picture
    float focus = 0; ///< the distance that is sharp, in metres; 0 if all distances are
};

/// The light of a time of day, and the weather. In a floodlit picture, `to_sun` and `sun` describe the floodlights.
struct LIGHT {
    COLOUR zenith, horizon, cloud; ///< of the sky
    float cloudiness;              ///< from 0 to 1
    VEC to_sun;
    COLOUR sun, ambient;
    float visibility; ///< the distance, in metres, at which haze replaces half of an object's colour
    bool floodlit = false;
    enum { DRY, RAIN, SNOW } weather = DRY;
};

class STAGE
{
public:
    /// The light from a point of a face; nothing where the face has a hole.
    using SURFACE = std::function<std::optional<COLOUR>(VEC point)>;
    /// The colour of the floor at a point. `blur` is the step from there to the point that the next row of pixels shows.
    using FLOOR = std::function<COLOUR(VEC point, VEC blur)>;
    using CORNERS = std::vector<VEC>;
    /// The light from a round object where its surface faces `normal`.
    using SKIN = std::function<COLOUR(VEC normal)>;

    STAGE(const CAMERA &camera, const LIGHT &light);

    COLOUR lit(COLOUR colour, VEC normal) const;
    /// Adds a flat, convex face. It is faster to add near objects first.
    void face(const CORNERS &corners, const SURFACE &surface);
    void face(const CORNERS &corners, COLOUR light);
    void box(VEC low, VEC high, COLOUR colour);
    /// Adds a rod with round ends. If `from` and `to` are equal, it is a ball.
    void rod(VEC from, VEC to, float radius, const SKIN &skin);
    void rod(VEC from, VEC to, float radius, COLOUR colour);
    /// Adds something thinner than a pixel, such as a net or a wire.
    void thread(VEC from, VEC to, float thickness, COLOUR light);
    void lamp(VEC position, float glare_radius, COLOUR light);
    void cast_shadow(const CORNERS &corners);
    void cast_shadow(VEC from, VEC to, float radius);
    /// Darkens the floor below an object, whatever the light.
    void contact_shadow(VEC foot, float radius);

    /// Draws the floor and the sky where there is no object, and then the threads.
    void finish(const FLOOR &floor);
    /// The light that has been drawn where `point` appears in the picture. Used for reflections.
    COLOUR seen_at(VEC point) const;
    IMAGE photograph() const;

    const CAMERA camera;
    const LIGHT light;

private:
    /// The scene is drawn with twice the width and height of the picture.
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
