/*
 * Turns a sound file held in memory into 16-bit samples with libsndfile. The library fetches the
 * bytes through callbacks that work on a Source, and DecodeSound takes the result in blocks of
 * floats, which are rounded and appended. Recordings with more than two channels are then averaged
 * into one.
 */
#include "Platform/SoundFile.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>

namespace {

// Lets libsndfile read from memory instead of a file.
struct Source {
    std::span<const std::byte> bytes;
    // Stays between 0 and size(), as Seek and Read both clamp; Read relies on it when it works out
    // what is left.
    sf_count_t position = 0;

    sf_count_t size() const { return static_cast<sf_count_t>(bytes.size()); }
};

Source& From(void* user) { return *static_cast<Source*>(user); }

sf_count_t Seek(sf_count_t offset, int whence, void* user) {
    auto& source = From(user);
    auto base = whence == SEEK_CUR ? source.position : whence == SEEK_END ? source.size() : 0;
    // With 100 bytes, an offset of -10 from the end gives 90, and one of 20 from the end stops at
    // 100.
    return source.position = std::clamp<sf_count_t>(base + offset, 0, source.size());
}

sf_count_t Read(void* to, sf_count_t count, void* user) {
    auto& source = From(user);
    count = std::clamp<sf_count_t>(count, 0, source.size() - source.position);
    std::memcpy(to, source.bytes.data() + source.position, static_cast<std::size_t>(count));
    source.position += count;
    return count;
}

// Decoded music can exceed the range of samples, so it is limited.
std::int16_t Sample(float value) {
    // 0.5 becomes 16384. 1.0 would become 32768, one more than fits, and is held at 32767.
    return static_cast<std::int16_t>(std::lrint(std::clamp(value * 32768.0f, -32768.0f, 32767.0f)));
}

} // namespace

std::optional<Recording> DecodeSound(std::span<const std::byte> file) {
    // Declared before the decoder, which keeps a pointer to it, so that it is destroyed later.
    Source source{file};
    SF_VIRTUAL_IO calls{.get_filelen = [](void* user) { return From(user).size(); },
                        .seek = Seek,
                        .read = Read,
                        .write = [](const void*, sf_count_t, void*) -> sf_count_t { return 0; },
                        .tell = [](void* user) { return From(user).position; }};
    SF_INFO info{};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> decoder{sf_open_virtual(&calls, SFM_READ, &info, &source),
                                                          sf_close};
    if (!decoder) return {};

    // Reads to the end of the data, as the length in the header can be wrong.
    Recording recording{.rate = info.samplerate, .channels = info.channels, .samples = {}};
    std::vector<float> block(4096 * static_cast<std::size_t>(info.channels));
    // A small file can hold days of silence. Even the poorest music has fewer samples to a byte.
    const std::size_t most = (1 << 20) + 32 * file.size();
    // Tested before each block, so the result can pass the limit by less than one block.
    while (recording.samples.size() < most) {
        const auto frames = sf_readf_float(decoder.get(), block.data(), 4096);
        if (frames <= 0) break;
        // A frame has one sample for each channel: 4096 stereo frames are 8192 samples.
        const auto count = frames * info.channels;
        recording.samples.resize(recording.samples.size() + static_cast<std::size_t>(count));
        std::transform(block.begin(), block.begin() + count, recording.samples.end() - count, Sample);
    }
    if (recording.samples.empty()) return {};
    return recording.channels > 2 ? FoldToMono(std::move(recording)) : std::move(recording);
}

Recording FoldToMono(Recording recording) {
    if (recording.channels == 1) return recording;
    auto& samples = recording.samples;
    const auto channels = static_cast<std::size_t>(recording.channels);
    // Works in place: a result is written at or before the frame it comes from, so unread samples
    // aren't overwritten. Stereo 100, 300, -50, -50 becomes 200, -50.
    for (std::size_t frame = 0; frame < samples.size() / channels; ++frame) {
        int sum = 0;
        for (std::size_t channel = 0; channel < channels; ++channel)
            sum += samples[frame * channels + channel];
        samples[frame] = static_cast<std::int16_t>(sum / recording.channels);
    }
    samples.resize(samples.size() / channels);
    recording.channels = 1;
    return recording;
}
