#pragma once
// The player's loudspeakers. Voices play recordings, each at its own volume and place around his head.
//
//     auto device = SoundDevice::Open();                                // nothing on a machine without sound
//     auto step = std::make_shared<const SoundBuffer>(*device, *DecodeSound(file));
//     SoundVoice voice{*device};
//     voice.Play(step, {.volume = -600, .place = {-1, 0, 0}});          // from the left, a little softer
//
// There is one device at a time. It outlives its buffers and voices; buffers may be filled on any thread.

#include "Platform/SoundFile.h"

#include <memory>
#include <span>
#include <vector>

// Hundredths of a decibel: 0 is as loud as the recording, -10000 is silent.
using Volume = int;
constexpr Volume Silent = -10000;

// Where a sound comes from: to the right, up, and towards the player's back. A sound within 1 of him is at
// its loudest and fades over from one side to the other; from there to 10 it gets softer.
struct SoundSource {
    float x = 0, y = 0, z = 0;
};

class SoundDevice {
public:
    static std::unique_ptr<SoundDevice> Open();
    // Plays into memory, for whoever asks for it.
    static std::unique_ptr<SoundDevice> OpenLoopback(int rate);
    ~SoundDevice();

    // The next samples that would be heard, left and right in turn, from -1 to 1. Only from a loopback
    // device.
    void Render(std::span<float> samples);

    // Everything is silent while the player looks at another program, and goes on all the same.
    void SetActive(bool active);

private:
    struct Handles;
    explicit SoundDevice(std::unique_ptr<Handles> handles);

    std::unique_ptr<Handles> m_handles;
};

// A recording that any number of voices can play. Only those with one channel have a place.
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
    void Change(const Manner& manner); // while it plays
    void Stop();

    bool playing() const;
    const SoundBuffer* buffer() const { return m_buffer.get(); } // what it played last

private:
    unsigned m_name = 0;
    std::shared_ptr<const SoundBuffer> m_buffer;
};
