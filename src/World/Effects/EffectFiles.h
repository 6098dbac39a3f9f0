#pragma once
// The pictures of all effects: ten files, and one number for each effect in them.
//
//     if (const auto* burst = files.Find(54)) Draw(burst->frames[2]);

#include "Data/Images.h"

#include <array>
#include <span>

struct EffectRecord {
    int interval = 50; // between two pictures, in milliseconds
    std::vector<ImgRecord> frames;
};
using EffectGroup = std::vector<EffectRecord>;

// The two layouts of the files. Each has reported what it couldn't read.
std::optional<EffectGroup> load_effect(const ImageSource& source, std::string_view name);
std::optional<EffectGroup> load_effect2(const ImageSource& source, std::string_view name);

class EffectFiles {
public:
    enum Group { Small, Overlays = 8, Emoticons, Count };

    void create_effect(const ImageSource& source); // up to the first file that can't be read

    const EffectGroup& group(int number) const { return m_groups[static_cast<std::size_t>(number)]; }
    // By thousands the group, by the rest the effect in it; nothing when there is none.
    const EffectRecord* FindEffectGroup(int number) const;
    // What an effect of the world looks like. Many lie elsewhere than their numbers say.
    const EffectRecord* Find(int effect) const;

private:
    const EffectRecord* At(int group, int index) const;

    std::array<EffectGroup, Count> m_groups;
};
