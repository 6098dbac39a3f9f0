/*
 * Plays recordings through OpenAL. Opening a device makes its context the current one, and the
 * calls for the listener, buffers and voices act on the current context, so a device must be open
 * before they are made. A voice shares ownership of the buffer it plays.
 */
#include "Platform/SoundDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <cmath>

namespace {

// Turns hundredths of a decibel into a factor for the amplitude: -600 gives 10^-0.3, about 0.5,
// and -2000 gives 0.1. At Silent the formula would still leave 0.00001, so that case is an exact
// 0.
float Gain(Volume volume) {
    return volume <= Silent ? 0.0f : std::pow(10.0f, static_cast<float>(volume) / 2000);
}

} // namespace

struct SoundDevice::Handles {
    ALCdevice* device;
    ALCcontext* context;

    Handles(ALCdevice* opened, const ALCint* attributes)
        : device{opened}, context{opened ? alcCreateContext(opened, attributes) : nullptr} {
        // The device can be open although the context failed, so callers test the context, and the
        // destructor closes the device either way.
        if (!context) return;
        alcMakeContextCurrent(context);
        constexpr ALenum stopsWhenDisconnected = 0x19AB; // older libraries don't know it, and only refuse
        alDisable(stopsWhenDisconnected);
    }
    ~Handles() {
        // A context must not be current when it is destroyed, and must be gone before its device
        // is closed.
        if (context) {
            alcMakeContextCurrent(nullptr);
            alcDestroyContext(context);
        }
        if (device) alcCloseDevice(device);
    }
    Handles(const Handles&) = delete;
    Handles& operator=(const Handles&) = delete;
};

SoundDevice::SoundDevice(std::unique_ptr<Handles> handles) : m_handles{std::move(handles)} {}
SoundDevice::~SoundDevice() = default;

std::unique_ptr<SoundDevice> SoundDevice::Open() {
    auto handles = std::make_unique<Handles>(alcOpenDevice(nullptr), nullptr);
    if (!handles->context) return nullptr;
    return std::unique_ptr<SoundDevice>{new SoundDevice{std::move(handles)}};
}

std::unique_ptr<SoundDevice> SoundDevice::OpenLoopback(int rate) {
    const ALCint attributes[] = {
        ALC_FORMAT_CHANNELS_SOFT,
        ALC_STEREO_SOFT,
        ALC_FORMAT_TYPE_SOFT,
        ALC_FLOAT_SOFT,
        ALC_FREQUENCY,
        rate,
        0,
    };
    auto handles = std::make_unique<Handles>(alcLoopbackOpenDeviceSOFT(nullptr), attributes);
    if (!handles->context) return nullptr;
    return std::unique_ptr<SoundDevice>{new SoundDevice{std::move(handles)}};
}

void SoundDevice::Render(std::span<float> samples) {
    // The library counts frames of two samples: 960 floats are 480 frames.
    alcRenderSamplesSOFT(m_handles->device, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
}

void SoundDevice::SetActive(bool active) { alListenerf(AL_GAIN, active ? 1.0f : 0.0f); }

bool SoundDevice::isLost() const {
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(m_handles->device, ALC_CONNECTED, 1, &connected);
    return !connected;
}

void SoundDevice::Reconnect() {
    using Reopen = ALCboolean (*)(ALCdevice*, const ALCchar* name, const ALCint* attributes);
    if (!isLost()) return;
    // Only newer libraries can do it.
    if (auto* reopen = alcGetProcAddress(m_handles->device, "alcReopenDeviceSOFT"))
        reinterpret_cast<Reopen>(reopen)(m_handles->device, nullptr, nullptr);
}

SoundBuffer::SoundBuffer(SoundDevice&, const Recording& recording) {
    alGenBuffers(1, &m_name);
    alBufferData(
        m_name, recording.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, recording.samples.data(),
        static_cast<ALsizei>(recording.samples.size() * sizeof(recording.samples[0])), recording.rate);
}

SoundBuffer::~SoundBuffer() { alDeleteBuffers(1, &m_name); }

SoundVoice::SoundVoice(SoundDevice&) {
    alGenSources(1, &m_name);
    // Places are measured from the listener. With the default distance model the gain is 1 /
    // distance from 1 to 10: a quarter at 4, and a tenth from 10 on.
    alSourcei(m_name, AL_SOURCE_RELATIVE, AL_TRUE);
    alSourcef(m_name, AL_REFERENCE_DISTANCE, 1);
    alSourcef(m_name, AL_MAX_DISTANCE, 10);
    // Without it a sound one step to the left would only be heard in the left ear
    alSourcef(m_name, AL_SOURCE_RADIUS, 1);
}

SoundVoice::~SoundVoice() {
    Stop();
    alDeleteSources(1, &m_name);
}

void SoundVoice::Play(std::shared_ptr<const SoundBuffer> buffer, const Manner& manner, bool again) {
    // A source refuses a new buffer while it plays. The manner is set before the start, so that
    // nothing is heard with the former one.
    Stop();
    m_buffer = std::move(buffer);
    alSourcei(m_name, AL_BUFFER, static_cast<ALint>(m_buffer->m_name));
    alSourcei(m_name, AL_LOOPING, again);
    Change(manner);
    alSourcePlay(m_name);
}

void SoundVoice::Change(const Manner& manner) {
    alSourcef(m_name, AL_GAIN, Gain(manner.volume));
    alSource3f(m_name, AL_POSITION, manner.place.x, manner.place.y, manner.place.z);
}

void SoundVoice::Stop() {
    alSourceStop(m_name);
    // OpenAL doesn't delete a buffer that a source still uses, and the reset below can drop the
    // last reference, so the buffer is detached first.
    alSourcei(m_name, AL_BUFFER, 0);
    m_buffer.reset();
}

bool SoundVoice::playing() const {
    ALint state = AL_STOPPED;
    alGetSourcei(m_name, AL_SOURCE_STATE, &state);
    return state == AL_PLAYING;
}
