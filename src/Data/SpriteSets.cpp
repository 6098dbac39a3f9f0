#include "Data/SpriteSets.h"

#include <algorithm>

namespace {

// A set's own file and the one that shows its attacks.
struct Files {
    std::string normal;
    std::string attack;
};

struct HeroFiles {
    int number;
    std::string_view normal;
    std::string_view attack;
};

// clang-format off
constexpr HeroFiles SpecialHeroes[] = {
    {48, "char_0m1.hero",       "char_0m3.hero"},
    {49, "char_0w1.hero",       "char_0w2.hero"},
    {50, "char_1m1.hero",       "char_1m2.hero"},
    {51, "char_1w1.hero",       "char_1w2.hero"},
    {52, "char_2m1.hero",       "char_2m2.hero"},
    {53, "char_2w1.hero",       "char_2w2.hero"},
    {54, "char_3m1.hero",       "char_3m2.hero"},
    {55, "char_3w1.hero",       "char_3w2.hero"},
    {56, "char_0sm1.hero",      "char_0sm2.hero"},
    {57, "char_0sw1.hero",      "char_0sw2.hero"},
    {58, "char_1sm1.hero",      "char_1sm2.hero"},
    {59, "char_1sw1.hero",      "char_1sw2.hero"},
    {60, "char_1sm1_2.hero",    "char_1sm2_2.hero"},
    {61, "char_1sw1_2.hero",    "char_1sw2_2.hero"},
    {62, "char_1sm1_3.hero",    "char_1sm2_3.hero"},
    {63, "char_1sw1_3.hero",    "char_1sw2_3.hero"},
    {64, "char_2sm2_nrm.hero",  "char_2sm2_atk.hero"},
    {65, "char_2sw2_nrm.hero",  "char_2sw2_atk.hero"},
    {66, "char_2sm1_nrm.hero",  "char_2sm1_atk.hero"},
    {67, "char_2sw1_nrm.hero",  "char_2sw1_atk.hero"},
    {68, "char_3sm1_nrm.hero",  "char_3sm1_atk.hero"},
    {69, "char_3sw1_nrm.hero",  "char_3sw1_atk.hero"},
    {70, "char_3sm2_nrm.hero",  "char_3sm2_atk.hero"},
    {71, "char_3sw2_nrm.hero",  "char_3sw2_atk.hero"},
    {72, "char_4sm1_nrm.hero",  "char_4sm1_atk.hero"},
    {73, "char_4sw1_nrm.hero",  "char_4sw1_atk.hero"},
    {74, "char_4sm2_nrm.hero",  "char_4sm2_atk.hero"},
    {75, "char_4sw2_nrm.hero",  "char_4sw2_atk.hero"},
    {76, "char_5sm1_nrm.hero",  "char_5sm1_atk.hero"},
    {77, "char_5sw1_nrm.hero",  "char_5sw1_atk.hero"},
    {78, "char_5sm2_nrm.hero",  "char_5sm2_atk.hero"},
    {79, "char_5sw2_nrm.hero",  "char_5sw2_atk.hero"},
    {80, "char_080_nrm.hero",   "char_080_atk.hero"},
    {81, "char_081_nrm.hero",   "char_081_atk.hero"},
    {82, "char_082_nrm.hero",   "char_082_atk.hero"},
    {83, "char_083_nrm.hero",   "char_083_atk.hero"},
    {92, "char_whm_nrm.hero",   "char_whm_atk.hero"},
    {93, "char_whw_nrm.hero",   "char_whw_atk.hero"},
    {94, "char_hfm_nrm.hero",   "char_hfm_atk.hero"},
    {95, "char_hfw_nrm.hero",   "char_hfw_atk.hero"},
    {96, "ava013_nrm.dat",      "ava013_atk.dat"},
    {97, "ava014_nrm.dat",      "ava014_atk.dat"},
};
// clang-format on

std::optional<Files> FilesOfHero(int number) {
    if (number >= 0 && number < 48)
        return Files{Sprintf("data\\char\\char_0%d%d.hero", number / 8, number % 8 + 1), ""};
    auto hero = std::ranges::find(SpecialHeroes, number, &HeroFiles::number);
    if (hero == std::end(SpecialHeroes)) return {};
    return Files{Sprintf("data\\char\\%s", hero->normal), Sprintf("data\\char\\%s", hero->attack)};
}

Files FilesOfNpc(int image) {
    return {Sprintf("data\\char\\npc_%03d.npc", image), Sprintf("data\\char\\npc_%03d.attack.npc", image)};
}

// A file that was cut can leave a set with nothing to see.
bool ShowsSomething(const SpriteSet& set) {
    return std::ranges::any_of(set.actions, [](const SpriteAction& action) {
        return !std::ranges::all_of(action.frames, &ImgRecord::empty);
    });
}

// Many have no attacks of their own, and others do without damaged ones.
template <typename Load>
SpriteSets::Set LoadFiles(const DataFolder& folder, const Files& files, Load&& load) {
    if (!folder.Exists(files.normal)) {
        folder.log().Print("File does not exist. [%s]", files.normal);
        return nullptr;
    }
    auto set = load(files.normal);
    if (!set || !ShowsSomething(*set)) return nullptr;
    if (folder.Exists(files.attack)) set->attack = load(files.attack);
    return set;
}

} // namespace

template <typename Load>
SpriteSets::Set SpriteSets::Find(SpriteFamily family, int number, Load&& load) {
    auto [found, isNew] = m_sets.try_emplace({family, number});
    if (isNew) {
        found->second = load();
        if (found->second) m_loaded(family, number);
    }
    return found->second;
}

SpriteSets::Set SpriteSets::get_hero_image(int number) {
    auto set = Find(SpriteFamily::Hero, number, [&]() -> Set {
        auto files = FilesOfHero(number);
        if (!files) return nullptr;
        return LoadFiles(m_source.folder, *files,
                         [&](auto& name) { return load_object(m_source, name, 10001 + number); });
    });
    return set || number == 0 ? set : get_hero_image(0);
}

SpriteSets::Set SpriteSets::get_npc_image(int image) {
    auto set = Find(SpriteFamily::Npc, image, [&] {
        auto own = LoadFiles(m_source.folder, FilesOfNpc(image),
                             [&](auto& name) { return load_object(m_source, name, image); });
        if (!own) m_loaded(SpriteFamily::Npc, image); // he looks like another, but sounds like himself
        return own;
    });
    return set || image == 0 ? set : get_npc_image(0);
}

SpriteSets::Set SpriteSets::get_obj_image(int number) {
    return Find(SpriteFamily::Object, number, [&] {
        auto id = static_cast<int>(0x80000000u | static_cast<unsigned>(number));
        return load_object(m_source, Sprintf("data\\char\\obj_%03d.obj", number), id);
    });
}

SpriteSets::Set SpriteSets::load_avatar_image(int slot) {
    if (slot < 0 || slot >= m_avatarCount) {
        m_source.folder.log().Print("avatar img number over %d", slot);
        return nullptr;
    }
    return Find(SpriteFamily::Avatar, slot, [&]() -> Set {
        auto load = [&](std::string_view pattern) {
            auto name = Sprintf(pattern, slot + 1);
            auto set = load_object(m_source, name, slot);
            if (!set) m_source.folder.log().Print("load Failed %s", name);
            return set;
        };
        auto set = load("data\\char\\ava%03d_nrm.dat");
        if (!set) return nullptr;
        set->attack = load("data\\char\\ava%03d_atk.dat"); // each avatar has one
        return set->attack ? set : nullptr;
    });
}

SpriteSets::Set SpriteSets::get_premium_image(int group, int number) {
    int costume = group * 1000 + number;
    return Find(SpriteFamily::Premium, costume, [&] {
        std::erase_if(m_sets, [](auto& entry) {
            return entry.first.first == SpriteFamily::Premium && entry.second.use_count() == 1;
        });
        Files files{Sprintf("data\\char\\p%04d.dat", costume), Sprintf("data\\char\\p%04d_atk.dat", costume)};
        return LoadFiles(m_source.folder, files, [&](auto& name) {
            return LoadPremiumFile(m_source, name, costume, m_premiumOffset);
        });
    });
}

void SpriteSets::ReleaseUnused() {
    std::erase_if(m_sets, [](auto& entry) { return entry.second.use_count() <= 1; });
    for (auto& [key, set] : m_sets) m_loaded(key.first, key.second);
}
