#pragma once
// Recorded sound as the loudspeakers want it.

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

struct Recording {
    int rate = 0;     // frames a second
    int channels = 1; // or 2, which are left and right in turn
    std::vector<std::int16_t> samples;
};

// A whole file: WAV, OGG, MP3 or FLAC, known by its content. Nothing when it isn't one or holds no sound.
std::optional<Recording> DecodeSound(std::span<const std::byte> file);

// All channels in one.
Recording FoldToMono(Recording recording);
