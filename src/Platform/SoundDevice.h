#pragma once
// The player's loudspeakers. Each voice plays a recording with its own volume and position around the player.
//
//     auto device = SoundDevice::Open();                                // null on a machine without sound
//     auto step = std::make_shared<const SoundBuffer>(*device, *DecodeSound(file));
//     SoundVoice voice{*device};
//     voice.Play(step, {.volume = -600, .place = {-1, 0, 0}});          // from the left, a little softer
//
// Only one device can exist at a time. It must outlive its buffers and voices. Any thread may fill buffers.

#include "Platform/SoundFile.h"

#include <memory>
#include <span>
#include <vector>

// In hundredths of a decibel: 0 is as loud as the recording, -10000 is silent.
using Volume = int;
constexpr Volume Silent = -10000;

// Where a sound comes from, seen from the player: x to the right, y up, z backwards. Up to a distance of 1 it
// is at full volume and moves smoothly from ear to ear; from there to 10 it gets softer.
struct SoundSource {
    float x = 0, y = 0, z = 0;
};

class SoundDevice {
public:
    static std::unique_ptr<SoundDevice> Open();
    // Plays into memory instead of loudspeakers, for tests.
    static std::unique_ptr<SoundDevice> OpenLoopback(int rate);
    ~SoundDevice();

    // The next samples that would be heard, alternately left and right, from -1 to 1. Only works on a
    // loopback device.
    void Render(std::span<float> samples);

    // While the player uses another program all sounds are silent, but they go on.
    void SetActive(bool active);

    // The sound server has ended. What is played meanwhile is heard when it is back, all at once.
    bool isLost() const;
    // Finds the way back to a sound server that was started anew. Call it now and then.
    void Reconnect();

private:
    struct Handles;
    explicit SoundDevice(std::unique_ptr<Handles> handles);

    std::unique_ptr<Handles> m_handles;
};

// A recording that any number of voices can play. Only recordings with one channel can have a position.
class SoundBuffer {
public:
    SoundBuffer(SoundDevice&, const Recording& recording);
    ~SoundBuffer();
    SoundBuffer(const SoundBuffer&) = delete;
    SoundBuffer& operator=(const SoundBuffer&) = delete;

private:
    friend class SoundVoice;
    unsigned m_name = 0;
};

class SoundVoice {
public:
    struct Manner {
        Volume volume = 0;
        SoundSource place{};
    };

    explicit SoundVoice(SoundDevice&);
    ~SoundVoice();
    SoundVoice(const SoundVoice&) = delete;
    SoundVoice& operator=(const SoundVoice&) = delete;

    void Play(std::shared_ptr<const SoundBuffer> buffer, const Manner& manner, bool again = false);
    void Change(const Manner& manner); // while the voice plays
    void Stop();

    bool playing() const;
    const SoundBuffer* buffer() const { return m_buffer.get(); } // the last one played

private:
    unsigned m_name = 0;
    std::shared_ptr<const SoundBuffer> m_buffer;
};
