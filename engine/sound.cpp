#include "engine/sound.h"

#include "engine/files/file.h"
#include "engine/platform/headless.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <mutex>

namespace {

constexpr int CHANNELS = 2, FULL_VOLUME = 100;
constexpr int FAR_SIDE_DECIBELS = -50; ///< the volume on the other side when a sound is placed left or right
constexpr Uint32 MAX_SOUND_BYTES = 32 << 20;

float gain_of(int decibels) { return std::pow(10.0f, float(decibels) / 20); }

/// The samples of a file in the player's format. Empty if the file is no sound.
std::vector<int16_t> load_wav(const std::string &path)
{
    const std::string file = read_file(path).value_or("");
    SDL_AudioSpec format;
    Uint8 *data = nullptr;
    Uint32 length = 0;
    if (file.empty() || !SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1, &format, &data, &length)) return {};
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owner(data, SDL_FreeWAV);

    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_S16SYS, CHANNELS,
                          SOUND_PLAYER::SAMPLE_RATE) < 0)
        return {};
    if (length * conversion.len_ratio > MAX_SOUND_BYTES) return {};
    std::vector<int16_t> samples(size_t(length) * conversion.len_mult / 2 + 1);
    conversion.buf = reinterpret_cast<Uint8 *>(samples.data());
    conversion.len = int(length);
    std::copy_n(data, length, conversion.buf);
    if (SDL_ConvertAudio(&conversion) < 0) return {};
    samples.resize(conversion.len_cvt / 2 / CHANNELS * CHANNELS);
    samples.shrink_to_fit();
    return samples;
}

bool is_slot(int slot) { return slot >= 0 && slot < SOUND_PLAYER::SLOTS; }

} // namespace

struct SOUND_PLAYER::MIXER {
    struct VOICE {
        std::vector<int16_t> samples; ///< empty if the slot is free
        size_t position = 0;
        bool loops = false;
        float side[CHANNELS] = {1, 1}, volume = 1;

        bool is_playing() const { return position < samples.size(); }
    };

    VOICE voices[SLOTS];
    std::mutex lock; ///< needed because the sound device runs `mix` in another thread
    SDL_AudioDeviceID device = 0;
};

SOUND_PLAYER::SOUND_PLAYER(OUTPUT output) : mixer(std::make_unique<MIXER>())
{
    if (output == BY_HAND) return;
    SDL_AudioSpec format{.freq = SAMPLE_RATE, .format = AUDIO_S16SYS, .channels = CHANNELS, .samples = 1024, .userdata = this};
    format.callback = [](void *player, Uint8 *bytes, int length) {
        static_cast<SOUND_PLAYER *>(player)->mix({reinterpret_cast<int16_t *>(bytes), size_t(length) / 2});
    };
    if (!platform::headless::active && SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        mixer->device = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
    if (mixer->device) SDL_PauseAudioDevice(mixer->device, 0);
    else mixer.reset();
}

SOUND_PLAYER::~SOUND_PLAYER()
{
    if (mixer && mixer->device) SDL_CloseAudioDevice(mixer->device);
}

int SOUND_PLAYER::play(int pan, const std::string &path, bool loop)
{
    if (!mixer || pan < LEFT || pan > CENTRE) return NO_SLOT;
    MIXER::VOICE voice{load_wav(path), 0, loop};
    if (voice.samples.empty()) return NO_SLOT;
    if (pan != CENTRE) voice.side[pan == LEFT ? RIGHT : LEFT] = gain_of(FAR_SIDE_DECIBELS);

    const std::lock_guard guard(mixer->lock);
    for (int slot = 0; slot < SLOTS; slot++) {
        if (!mixer->voices[slot].samples.empty()) continue;
        mixer->voices[slot] = std::move(voice);
        return slot;
    }
    return NO_SLOT;
}

void SOUND_PLAYER::stop(int slot)
{
    if (!mixer || !is_slot(slot)) return;
    const std::lock_guard guard(mixer->lock);
    mixer->voices[slot] = {};
}

void SOUND_PLAYER::stop_all()
{
    for (int slot = 0; slot < SLOTS; slot++) stop(slot);
}

bool SOUND_PLAYER::is_playing(int slot) const
{
    if (!mixer || !is_slot(slot)) return false;
    const std::lock_guard guard(mixer->lock);
    return mixer->voices[slot].is_playing();
}

void SOUND_PLAYER::set_volume(int slot, int volume)
{
    if (!mixer || !is_slot(slot) || volume < 0 || volume > FULL_VOLUME) return;
    const std::lock_guard guard(mixer->lock);
    mixer->voices[slot].volume = gain_of(volume - FULL_VOLUME);
}

int SOUND_PLAYER::find_finished() const
{
    if (!mixer) return NO_SLOT;
    const std::lock_guard guard(mixer->lock);
    for (int slot = 0; slot < SLOTS; slot++)
        if (!mixer->voices[slot].samples.empty() && !mixer->voices[slot].is_playing()) return slot;
    return NO_SLOT;
}

void SOUND_PLAYER::mix(std::span<int16_t> samples)
{
    if (!mixer) return std::fill(samples.begin(), samples.end(), 0);
    const std::lock_guard guard(mixer->lock);
    for (size_t i = 0; i < samples.size(); i++) {
        float sum = 0;
        for (MIXER::VOICE &voice : mixer->voices) {
            if (!voice.is_playing()) continue;
            sum += voice.samples[voice.position++] * voice.side[i % CHANNELS] * voice.volume;
            if (voice.loops && !voice.is_playing()) voice.position = 0;
        }
        samples[i] = int16_t(std::clamp(sum, -32768.0f, 32767.0f));
    }
}
