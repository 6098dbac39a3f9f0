#pragma once
// Converts recordings to sound files.

#include "Platform/SoundFile.h"
#include "Support/ByteWriter.h"

enum class SoundFormat { Wav, Ogg, Mp3, Flac };

ByteWriter EncodeSound(const Recording& recording, SoundFormat format = SoundFormat::Wav);
