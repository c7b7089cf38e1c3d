// The sound player, and the pictures and sounds of the built world.
#include "engine/files/file.h"
#include "engine/graphics/picture.h"
#include "engine/sound.h"

#include <gtest/gtest.h>

/// The loudest sample on the left and on the right in the next `seconds` seconds.
static std::array<int, 2> listen(SOUND_PLAYER &player, int seconds)
{
    std::vector<int16_t> samples(2 * SOUND_PLAYER::SAMPLE_RATE * seconds);
    player.mix(samples);
    std::array<int, 2> peak{};
    for (size_t i = 0; i < samples.size(); i++) peak[i % 2] = std::max(peak[i % 2], std::abs(samples[i]));
    return peak;
}

TEST(Sound, SlotsAreTakenUntilTheyAreStopped)
{
    const std::string whistle = make_path(FBK_SOUNDS, "whistle.wav");
    SOUND_PLAYER player(SOUND_PLAYER::BY_HAND);
    ASSERT_TRUE(write_file("cut.wav", *read_file(whistle, 30)));
    EXPECT_EQ(player.play(3, whistle, false), player.NO_SLOT);
    for (const char *no_sound : {"missing.wav", "cut.wav"})
        EXPECT_EQ(player.play(player.CENTRE, no_sound, false), player.NO_SLOT);
    for (int slot = 0; slot < player.SLOTS; slot++) EXPECT_EQ(player.play(player.CENTRE, whistle, slot == 0), slot);
    EXPECT_EQ(player.play(player.CENTRE, whistle, false), player.NO_SLOT);
    EXPECT_EQ(player.find_finished(), player.NO_SLOT);

    listen(player, 2);
    EXPECT_TRUE(player.is_playing(0));
    EXPECT_EQ(player.find_finished(), 1);
    player.stop(1);
    EXPECT_EQ(player.play(player.CENTRE, whistle, false), 1);
    player.stop_all();
    EXPECT_EQ(listen(player, 1)[0], 0);

    SOUND_PLAYER without_device;
    EXPECT_EQ(without_device.play(player.CENTRE, whistle, false), player.NO_SLOT);
    EXPECT_EQ(without_device.find_finished(), player.NO_SLOT);
}

TEST(Sound, IsPlacedAndTurnedDown)
{
    SOUND_PLAYER player(SOUND_PLAYER::BY_HAND);
    player.play(player.LEFT, make_path(FBK_SOUNDS, "whistle.wav"), false);
    const auto [left, right] = listen(player, 2);
    EXPECT_GT(left, 100 * right);
    player.set_volume(player.play(player.RIGHT, make_path(FBK_SOUNDS, "whistle.wav"), false), 80);
    EXPECT_NEAR(listen(player, 2)[1], left / 10, 2) << "20 decibels less are a tenth";
}

TEST(Media, EverySoundThatTheGameNamesCanBeHeard)
{
    SOUND_PLAYER player(SOUND_PLAYER::BY_HAND);
    for (const std::string name : {"intro1", "intro2", "fxloop2", "whistle", "goal", "nearmiss", "boos", "songs"}) {
        EXPECT_EQ(player.play(player.CENTRE, make_path(FBK_SOUNDS, name + ".wav"), false), 0) << name;
        const int peak = listen(player, 1)[0];
        EXPECT_TRUE(peak > 3000 && peak < 31000) << name << " " << peak;
        player.stop_all();
    }
}

TEST(Media, EveryListedPictureIsThereAndDarkEnoughForText)
{
    std::set<std::string> paths{make_path(KW_DATA, "DEFAULT_PIC.RGN")};
    const std::vector<std::string> lines = read_config_file(make_path(FBK_DATA, "pics.cfg")).value();
    for (const std::string &line : lines) {
        const size_t end = line.rfind('"'), start = line.rfind('"', end - 1) + 1;
        paths.insert(make_path(FBK_PICTURES, line.substr(start, end - start)));
    }
    EXPECT_GT(paths.size(), 20u);
    for (const std::string &path : paths) {
        const std::optional<PICTURE> picture = load_picture(path);
        ASSERT_TRUE(picture && picture->width == SCREEN_WIDTH && picture->height == SCREEN_HEIGHT) << path;
        int samples = 0, glaring = 0;
        for (size_t i = 0; i < picture->pixels.size(); i += 37, samples++) {
            const RGB colour = split_colour(picture->pixels[i]);
            glaring += 3 * colour.red + 6 * colour.green + colour.blue > 1400; // white has 2504
        }
        EXPECT_LT(glaring, samples / 100) << path;
    }
}
