#pragma once
// The pictures of all effects. They are in ten files, and each effect has one number.
//
//     if (const auto* burst = files.Find(54)) Draw(burst->frames[2]);

#include "Data/Images.h"

#include "Support/At.h"

#include <array>
#include <span>

struct EffectRecord {
    int interval = 50; // milliseconds between two pictures
    std::vector<ImgRecord> frames;
};
using EffectGroup = std::vector<EffectRecord>;

// For the two file formats. Both functions report what they can't read.
std::optional<EffectGroup> load_effect(const ImageSource& source, std::string_view name);
std::optional<EffectGroup> load_effect2(const ImageSource& source, std::string_view name);

class EffectFiles {
public:
    enum Group { Small, Overlays = 8, Emoticons, Count };

    void create_effect(const ImageSource& source); // stops at the first file that can't be read

    const EffectGroup& group(int number) const { return ::At(m_groups, number); }
    // The thousands of the number are the group, the rest is the effect in it. Null when there is none.
    const EffectRecord* FindEffectGroup(int number) const;
    // The pictures of an effect in the world. Many are stored under another number.
    const EffectRecord* Find(int effect) const;

private:
    const EffectRecord* At(int group, int index) const;

    std::array<EffectGroup, Count> m_groups;
};
