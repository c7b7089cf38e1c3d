// Plays up to ten ".wav" files at once. Without a sound device its functions do nothing.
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
    /// With BY_HAND no device is opened, and the owner calls `mix`.
    enum OUTPUT { DEVICE, BY_HAND };

    explicit SOUND_PLAYER(OUTPUT output = DEVICE);
    ~SOUND_PLAYER();

    /// Plays a file in the lowest free slot and returns the slot, or NO_SLOT if nothing can be played. The slot
    /// stays in use until `stop`.
    int play(int pan, const std::string &path, bool loop);
    void stop(int slot);
    void stop_all();
    bool is_playing(int slot) const;
    /// `volume` is 0 to 100. 100 is full volume, and each step below it is one decibel less.
    void set_volume(int slot, int volume);
    /// The lowest slot whose sound has ended, or NO_SLOT.
    int find_finished() const;

    /// Fills `samples` with what is played next, left and right in turn.
    void mix(std::span<int16_t> samples);

private:
    struct MIXER;
    std::unique_ptr<MIXER> mixer; ///< null if the sound device can't be opened
};

/// The program's player. Null while sound is switched off.
inline SOUND_PLAYER *sound_player = nullptr;
