// Plays ".wav" files, ten at a time. Without a sound device every operation does nothing.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

class SOUND_PLAYER
{
public:
    static constexpr int SLOTS = 10;
    static constexpr int NO_SLOT = 255;
    static constexpr int SAMPLE_RATE = 44100;
    enum PAN { LEFT = 0, RIGHT = 1, CENTRE = 2 };
    /// With `BY_HAND` no device is opened: the owner calls `mix` himself.
    enum OUTPUT { DEVICE, BY_HAND };

    explicit SOUND_PLAYER(OUTPUT output = DEVICE);
    ~SOUND_PLAYER();

    /// Starts a file in the lowest free slot, which stays taken until it is stopped. `NO_SLOT` when nothing plays.
    int play(int pan, const std::string &path, bool loop);
    void stop(int slot);
    void stop_all();
    bool is_playing(int slot) const;
    /// 100 is full volume, and each step below is one decibel less.
    void set_volume(int slot, int volume);
    /// The lowest slot whose sound has ended, or `NO_SLOT`.
    int find_finished() const;

    /// Fills the next samples, left and right in turn.
    void mix(std::span<int16_t> samples);

private:
    struct MIXER;
    std::unique_ptr<MIXER> mixer; ///< none without a device
};

/// The program's player; none while sound is switched off.
inline SOUND_PLAYER *sound_player = nullptr;
