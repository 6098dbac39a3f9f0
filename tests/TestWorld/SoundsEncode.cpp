/*
 * Encodes a recording with libsndfile by writing it to a file in a temporary folder, closing that
 * file and reading its bytes back. Failure to open or close it is thrown as a runtime_error.
 */
#include "TestWorld/SoundsEncode.h"

#include "Platform/FileSystem.h"
#include "Support/TemporaryFile.h"

#include <sndfile.h>

#include <algorithm>
#include <stdexcept>

ByteWriter EncodeSound(const Recording& recording, SoundFormat format) {
    // Indexed by SoundFormat, so the order must be the same as in the enum.
    constexpr int formats[] = {
        SF_FORMAT_WAV | SF_FORMAT_PCM_16,
        SF_FORMAT_OGG | SF_FORMAT_VORBIS,
        SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III,
        SF_FORMAT_FLAC | SF_FORMAT_PCM_16,
    };
    const TemporaryFolder place;
    const auto path = place.path() / "sound";
    SF_INFO info{};
    info.samplerate = recording.rate;
    info.channels = recording.channels;
    info.format = formats[static_cast<int>(format)];
    auto* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error{sf_strerror(nullptr)};

    // Written in pieces, because the encoder for OGG puts its input on the stack. Written as floats, because
    // the one for MP3 distorts whole numbers.
    const auto piece = 4096 * static_cast<std::size_t>(recording.channels);
    std::vector<float> part;
    // The step uses the size of the piece just written, so the piece may only be cleared at the
    // start of the next round. 10000 stereo samples are written as 8192 and 1808.
    for (std::size_t at = 0; at < recording.samples.size(); at += part.size()) {
        part.clear();
        for (auto sample :
             std::span{recording.samples}.subspan(at).first(std::min(piece, recording.samples.size() - at)))
            part.push_back(static_cast<float>(sample) / 32768);
        sf_write_float(file, part.data(), static_cast<sf_count_t>(part.size()));
    }
    // Closing completes the file, so it has to come before reading.
    if (sf_close(file) != 0) throw std::runtime_error{"Can't write " + path.string()};
    return ByteWriter{}.bytes(ReadWholeFile(path).value());
}
