#pragma once
// Decodes sound files into samples.

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

struct Recording {
    int rate = 0;     // frames a second
    int channels = 1; // 1, or 2 with alternating left and right samples
    std::vector<std::int16_t> samples;
};

// Decodes a whole file: WAV, OGG, MP3 or FLAC, recognised by its content. Nothing when it has no sound.
std::optional<Recording> DecodeSound(std::span<const std::byte> file);

// Mixes all channels into one.
Recording FoldToMono(Recording recording);
