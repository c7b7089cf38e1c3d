// Makes the whistle, the crowd and the fanfares. A crowd consists of many buzzing voices and some noise, filtered by the
// resonances of a mouth and the echo of a ground. Most numbers were chosen by ear.
#include "tools/build_media/image.h"
#include "tools/build_media/media.h"

#include <functional>

namespace {

constexpr int RATE = 22050;
using SOUND = std::vector<float>;
/// A value that changes with time, in seconds.
using CURVE = std::function<float(float)>;

SOUND silence(float seconds) { return SOUND(size_t(seconds * RATE)); }
float hiss(size_t sample, int seed) { return 2 * chance(int(sample), seed) - 1; }
/// Returns the frequency of a note in hertz. The semitones count from the A of 220 hertz.
float note(int semitones) { return 220 * std::pow(2.0f, semitones / 12.0f); }
CURVE steady(float value)
{
    return [=](float) { return value; };
}
/// Rises until `peak`, stays until `fall`, and is silent at `end`. The unit is that of the time with which the curve is read.
CURVE swell(float peak, float fall, float end)
{
    return [=](float t) { return ramp(0, peak, t) * ramp(end, fall, t); };
}

void set_level(SOUND &sound, float wanted)
{
    double energy = 1e-9;
    for (const float sample : sound) energy += sample * sample;
    for (float &sample : sound) sample *= wanted / float(std::sqrt(energy / sound.size()));
}

void add(SOUND &sound, const SOUND &other, float gain = 1, float start = 0)
{
    for (size_t i = 0, at = size_t(start * RATE); i < other.size() && at < sound.size(); i++) sound[at++] += other[i] * gain;
}

SOUND shaped(SOUND sound, const CURVE &loudness)
{
    for (size_t i = 0; i < sound.size(); i++) sound[i] *= loudness(float(i) / RATE);
    return sound;
}

/// Lets only frequencies near `hertz` through. With less damping, fewer pass.
SOUND resonance(SOUND sound, const CURVE &hertz, float damping)
{
    float low = 0, band = 0;
    for (size_t i = 0; i < sound.size(); i++) {
        const float step = 2 * std::sin(PI * hertz(float(i) / RATE) / RATE);
        low += step * band;
        band += step * (sound[i] - low - damping * band);
        sound[i] = band * damping;
    }
    return sound;
}

SOUND with_echo(SOUND sound, float share)
{
    const SOUND dry = sound;
    // The delays are in samples. They last from 52 to 176 milliseconds.
    for (const size_t delay : {1153, 1531, 1949, 2477, 3067, 3889}) {
        SOUND echo(dry.size());
        float dulled = 0;
        for (size_t i = delay; i < echo.size(); i++) {
            dulled = mix(dulled, dry[i - delay] + 0.6f * echo[i - delay], 0.55f);
            echo[i] = dulled;
        }
        add(sound, echo, share);
    }
    return sound;
}

struct VOICES {
    CURVE pitch;    ///< in hertz
    float discord;  ///< how far the single voices differ in pitch, in octaves
    CURVE openness; ///< how far the mouths are open: 0 sounds like "oo", 1 like "ah"
    float breath;   ///< the loudness of the noise; the voices have 1
};

SOUND crowd(float seconds, const VOICES &voices)
{
    constexpr int THROATS = 60, BLOCK = 128; // samples for which a voice keeps its pitch and strength
    SOUND buzz = silence(seconds);
    for (int throat = 0; throat < THROATS; throat++) {
        const float own_pitch = std::pow(2.0f, voices.discord * (chance(throat, 1) + chance(throat, 2) - 1)),
                    lag = 0.12f * chance(throat, 3);
        float phase = chance(throat, 4), step = 0, strength = 0;
        for (size_t i = 0; i < buzz.size(); i++) {
            if (const float t = float(i) / RATE; i % BLOCK == 0) {
                step = voices.pitch(std::max(t - lag, 0.0f)) * own_pitch * (0.97f + 0.06f * noise(t * 5, throat)) / RATE;
                strength = noise(t * 2.5f, throat + THROATS);
            }
            phase += step - whole(phase + step);
            buzz[i] += (phase - 0.5f) * strength;
        }
    }
    set_level(buzz, 1);
    for (size_t i = 0; i < buzz.size(); i++) buzz[i] += hiss(i, 7) * voices.breath;

    SOUND sound = resonance(
        buzz, [&](float t) { return mix(320.0f, 740.0f, voices.openness(t)); }, 0.35f);
    add(sound,
        resonance(
            buzz, [&](float t) { return mix(760.0f, 1250.0f, voices.openness(t)); }, 0.3f),
        0.7f);
    add(sound, shaped(resonance(buzz, steady(2550), 0.25f), voices.openness), 0.3f);
    sound = resonance(sound, steady(700), 1.4f); // from a distance the sound is softer
    set_level(sound, 1);
    return sound;
}

/// Clapping hands. `when` gives the time of each clap in seconds.
SOUND clapping(float seconds, int claps, const std::function<float(int)> &when)
{
    SOUND sound = silence(seconds);
    for (int clap = 0; clap < claps; clap++) {
        SOUND burst = silence(0.03f);
        for (size_t i = 0; i < burst.size(); i++) burst[i] = hiss(i, clap) * std::exp(-float(i) / 90);
        add(sound, resonance(burst, steady(900 + 1400 * chance(clap, 8)), 0.6f), chance(clap, 9), when(clap));
    }
    set_level(sound, 1);
    return sound;
}

SOUND applause(float seconds)
{
    return clapping(seconds, int(seconds * 260), [=](int clap) { return seconds * chance(clap, 10); });
}

/// The end is faded into the beginning, so that the sound can be repeated without a break.
SOUND murmur()
{
    constexpr float SECONDS = 14, OVERLAP = 2;
    SOUND sound = crowd(SECONDS + OVERLAP, {steady(150), 0.9f, [](float t) { return 0.3f + 0.5f * noise(t * 0.6f, 3); }, 2});
    sound = with_echo(shaped(sound, [](float t) { return 0.7f + 0.5f * noise(t * 0.45f, 8); }), 0.3f);
    const size_t loop = size_t(SECONDS * RATE), overlap = sound.size() - loop;
    for (size_t i = 0; i < overlap; i++)
        sound[i] = sound[i] * std::sqrt(float(i) / overlap) + sound[loop + i] * std::sqrt(1 - float(i) / overlap);
    sound.resize(loop);
    return sound;
}

SOUND goal()
{
    const CURVE pitch = [](float t) { return 210 + 110 * ramp(0, 0.4f, t) - 70 * ramp(1.5f, 5, t); };
    SOUND sound =
        shaped(crowd(6, {pitch, 0.6f, [](float t) { return 0.5f + 0.5f * ramp(0, 0.3f, t); }, 1.6f}), swell(0.3f, 1.8f, 5.6f));
    add(sound, shaped(applause(6), swell(2.5f, 3.5f, 5.8f)), 0.25f);
    return with_echo(sound, 0.25f);
}

SOUND near_miss()
{
    const CURVE pitch = [](float t) { return 180 + 120 * ramp(0, 0.5f, t) - 150 * ramp(0.6f, 1.9f, t); };
    SOUND sound =
        shaped(crowd(3.4f, {pitch, 0.35f, [](float t) { return 0.45f * ramp(1.5f, 0.3f, t); }, 0.8f}), swell(0.5f, 0.7f, 2.3f));
    add(sound, shaped(applause(3.4f), swell(2, 2.1f, 3.3f)), 0.1f);
    return with_echo(sound, 0.25f);
}

SOUND boos()
{
    const CURVE pitch = [](float t) { return 138 - 6 * t; };
    return with_echo(shaped(crowd(3.6f, {pitch, 0.28f, steady(0.03f), 0.5f}), swell(0.5f, 1.8f, 3.3f)), 0.3f);
}

/// Two lines of a chant. After each of them, people clap.
SOUND song()
{
    static constexpr int TUNE[] = {-5, -5, -1, 2, 2, -1, 0, 0, -3, -3, 0, -1, -3, -3, -5, -5};
    static constexpr float BEAT = 0.3f, LINE = 12 * BEAT, SECONDS = 2 * LINE + 0.6f;
    const auto beat_of = [](float t) { return std::fmod(t, LINE) / BEAT; };
    const CURVE pitch = [=](float t) { return note(TUNE[(t < LINE ? 0 : 8) + std::min(int(beat_of(t)), 7)]); };
    const CURVE syllables = [=](float t) { return std::abs(std::sin(PI * beat_of(t))); };
    SOUND sound =
        shaped(crowd(SECONDS, {pitch, 0.045f, [=](float t) { return 0.3f + 0.55f * syllables(t); }, 0.9f}),
               [=](float t) { return t < 2 * LINE ? (0.55f + 0.45f * syllables(t)) * swell(0.6f, 7.5f, 8.8f)(beat_of(t)) : 0; });
    add(sound,
        clapping(
            SECONDS, 420,
            [](int clap) { return clap % 2 * LINE + (9 + clap / 2 % 3) * BEAT + 0.09f * chance(clap, 1) * chance(clap, 2); }),
        0.4f);
    return with_echo(sound, 0.3f);
}

/// The pea in the whistle makes the tone flutter.
SOUND whistle()
{
    SOUND sound = silence(1.3f);
    float phase = 0;
    for (size_t i = 0; i < sound.size(); i++) {
        const float t = float(i) / RATE, flutter = std::sin(2 * PI * (38 * t + 0.6f * noise(t * 20, 1)));
        phase = std::fmod(phase + 2 * PI * (2650 + 250 * ramp(0, 0.05f, t) + 130 * flutter) / RATE, 2 * PI);
        sound[i] = (std::sin(phase) * (0.75f + 0.25f * flutter) + 0.08f * hiss(i, 3)) * ramp(0, 0.02f, t) * ramp(0.55f, 0.48f, t);
    }
    return with_echo(sound, 0.07f);
}

/// Notes that sound like bells, one after the other.
SOUND chime(std::initializer_list<int> notes, float gap, float seconds)
{
    SOUND sound = silence(seconds);
    float start = 0;
    for (const int semitones : notes) {
        const CURVE bell = [hertz = note(semitones)](float t) {
            float sum = 0;
            for (int partial = 1; partial <= 4; partial++)
                sum += std::sin(2 * PI * hertz * partial * t) * std::exp(-t * partial * 1.1f) / partial;
            return sum * ramp(0, 0.01f, t);
        };
        add(sound, shaped(SOUND(sound.size(), 1), bell), 1, start);
        start += gap;
    }
    return with_echo(sound, 0.15f);
}

SOUND title_music()
{
    SOUND sound = chime({-12, 0, 7, 12, 16, 19, 24}, 0.13f, 4);
    add(sound, shaped(crowd(4, {steady(240), 0.7f, steady(0.85f), 1.6f}), swell(1.6f, 2.2f, 3.9f)), 0.5f);
    return sound;
}

/// A ".wav" file with one channel of 16 bits. Its header has 44 bytes.
std::string wave_file(const SOUND &sound)
{
    std::string data;
    for (const float sample : sound) data += bytes_of(int16_t(32000 * std::tanh(sample)));
    const std::string format = bytes_of<int16_t>(1) + bytes_of<int16_t>(1) + bytes_of(RATE) + bytes_of(2 * RATE) +
                               bytes_of<int16_t>(2) + bytes_of<int16_t>(16);
    return "RIFF" + bytes_of(int32_t(36 + data.size())) + "WAVEfmt " + bytes_of(int32_t(format.size())) + format + "data" +
           bytes_of(int32_t(data.size())) + data;
}

} // namespace

void write_sounds(const std::string &world)
{
    const auto write = [&](const std::string &name, SOUND sound, float level, bool loops = false) {
        const float seconds = float(sound.size()) / RATE;
        if (!loops) sound = shaped(sound, swell(0.003f, seconds - 0.3f, seconds));
        set_level(sound, level);
        write_media_file(world + "/sounds/" + name + ".wav", wave_file(sound));
    };
    write("fxloop2", murmur(), 0.045f, true);
    write("goal", goal(), 0.15f);
    write("nearmiss", near_miss(), 0.1f);
    write("boos", boos(), 0.1f);
    write("songs", song(), 0.08f);
    write("whistle", whistle(), 0.07f);
    write("intro1", chime({3, 10, 15}, 0.22f, 3.2f), 0.08f);
    write("intro2", title_music(), 0.1f);
}
