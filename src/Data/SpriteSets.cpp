/*
 * Caches sprite sets by family and number, and reads their files in jobs passed to m_send. Find
 * returns the cached entry or lets Begin store a shadow and send a job that calls Read; the
 * function this job returns calls Take, which swaps in the result. Whoever holds the shadow
 * reaches the real set through its `arrived` pointer. m_sets has no lock, so Take must not run at
 * the same time as other uses of the cache.
 */
#include "Data/SpriteSets.h"

#include <algorithm>

namespace {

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

int IdOf(SpriteFamily family, int number) {
    // Hero 5 becomes 10006, and object 5 gets the highest bit and so a negative number. The other
    // families keep their number, because LoadPremiumFile compares it with the file and
    // load_object corrects single monsters by it.
    if (family == SpriteFamily::Hero) return 10001 + number;
    if (family == SpriteFamily::Object) return static_cast<int>(0x80000000u | static_cast<unsigned>(number));
    return number;
}

} // namespace

// The normal file and the one with the attacks, which many sets don't have.
std::optional<SpriteSets::Files> SpriteSets::FilesOf(Key key) {
    const int number = key.second;
    const auto files = [=](std::string_view normal, std::string_view attack) {
        return Files{Sprintf(normal, number), Sprintf(attack, number)};
    };
    switch (key.first) {
    case SpriteFamily::Hero: {
        // Six groups of eight: number 13 gives 13 / 8 = 1 and 13 % 8 + 1 = 6, so char_016.hero.
        if (number >= 0 && number < 48)
            return Files{Sprintf("data\\char\\char_0%d%d.hero", number / 8, number % 8 + 1), ""};
        const auto hero = std::ranges::find(SpecialHeroes, number, &HeroFiles::number);
        if (hero == std::end(SpecialHeroes)) return {};
        return Files{Sprintf("data\\char\\%s", hero->normal), Sprintf("data\\char\\%s", hero->attack)};
    }
    case SpriteFamily::Npc:
        return files("data\\char\\npc_%03d.npc", "data\\char\\npc_%03d.attack.npc");
    case SpriteFamily::Avatar:
        return Files{Sprintf("data\\char\\ava%03d_nrm.dat", number + 1),
                     Sprintf("data\\char\\ava%03d_atk.dat", number + 1)};
    case SpriteFamily::Object:
        return Files{Sprintf("data\\char\\obj_%03d.obj", number), ""};
    case SpriteFamily::Premium:
        return files("data\\char\\p%04d.dat", "data\\char\\p%04d_atk.dat");
    }
    return {};
}

SpriteSets::Set SpriteSets::Find(Key key) {
    if (const auto found = m_sets.find(key); found != m_sets.end()) return found->second;
    return Begin(key);
}

SpriteSets::Set SpriteSets::Begin(Key key) {
    // The early returns below leave this null behind. Find then returns it without looking for the
    // files again, until ReleaseUnused removes it.
    m_sets[key] = nullptr;
    const auto files = FilesOf(key);
    if (!files) return nullptr;
    const bool figure = key.first == SpriteFamily::Avatar; // an avatar needs both files
    const bool normal = m_source.folder.Exists(files->normal);
    if (!normal || (figure && !m_source.folder.Exists(files->attack))) {
        m_source.folder.log().Print(figure ? "load Failed %s" : "File does not exist. [%s]",
                                    normal ? files->attack : files->normal);
        // The NPC looks like a common one but keeps its own sounds.
        if (key.first == SpriteFamily::Npc) SendForSounds(key);
        return nullptr;
    }
    const auto standIn = StandInFor(m_source, files->normal, IdOf(key.first, key.second));
    m_sets[key] = standIn;
    // The job holds the shadow weakly: once nobody else holds it, the files needn't be read.
    m_send([this, key, files = *files, waiting = std::weak_ptr{standIn}]() -> std::function<void()> {
        if (waiting.expired()) return [] {}; // nothing needs the set any more
        // Read runs here, while the inner function is being created, and not when that function is
        // called. Only Take is left for then.
        return [=, this, set = Read(key, files)] { Take(key, waiting, set); };
    });
    return m_sets[key];
}

// May run on any thread.
SpriteSets::Set SpriteSets::Read(Key key, const Files& files) const try {
    const auto load = [&, id = IdOf(key.first, key.second)](const std::string& name) {
        return key.first == SpriteFamily::Premium ? LoadPremiumFile(m_source, name, id, m_premiumOffset)
                                                  : load_object(m_source, name, id);
    };
    auto set = load(files.normal);
    // A set with nothing to see counts as a failure, so that the common look can replace it.
    if (set && !ShowsSomething(*set)) return nullptr;
    if (set && m_source.folder.Exists(files.attack)) set->attack = load(files.attack);
    return set;
} catch (const std::exception& error) { // for example when memory runs out
    m_source.folder.log().Print("%s can't be read: %s", files.normal, error.what());
    return nullptr;
}

void SpriteSets::Take(Key key, const std::weak_ptr<SpriteSet>& standIn, const Set& set) {
    const auto waiting = standIn.lock();
    if (!waiting) return;
    // Those who hold the shadow now find the real set or the common look through Newest. The cache
    // entry gets the real set or null, and after a null get_hero_image and get_npc_image choose
    // the common look themselves.
    waiting->arrived = set ? set : CommonLook(key);
    if (const auto entry = m_sets.find(key); entry != m_sets.end() && entry->second == waiting)
        entry->second = set;
    SendForSounds(key);
}

// Hero 0 replaces heroes and avatars, NPC 0 replaces NPCs. Objects and costumes have no
// substitute, and neither have these two themselves.
SpriteSets::Set SpriteSets::CommonLook(Key key) {
    const bool person = key.first == SpriteFamily::Hero || key.first == SpriteFamily::Avatar;
    const Key common{person ? SpriteFamily::Hero : SpriteFamily::Npc, 0};
    if (key == common || (!person && key.first != SpriteFamily::Npc)) return nullptr;
    return Find(common);
}

SpriteSets::Set SpriteSets::get_hero_image(int number) {
    const Key key{SpriteFamily::Hero, number};
    const auto set = Find(key);
    return set ? set : CommonLook(key);
}

SpriteSets::Set SpriteSets::get_npc_image(int image) {
    const Key key{SpriteFamily::Npc, image};
    const auto set = Find(key);
    return set ? set : CommonLook(key);
}

SpriteSets::Set SpriteSets::get_obj_image(int number) { return Find({SpriteFamily::Object, number}); }

SpriteSets::Set SpriteSets::load_avatar_image(int slot) {
    if (slot < 0 || slot >= m_avatarCount) {
        m_source.folder.log().Print("avatar img number over %d", slot);
        return nullptr;
    }
    return Find({SpriteFamily::Avatar, slot});
}

SpriteSets::Set SpriteSets::get_premium_image(int group, int number) {
    // Group 2 and number 15 give 2015. A number must stay below 1000 or it runs into the next
    // group: 1 and 1015 give 2015 too.
    const Key costume{SpriteFamily::Premium, group * 1000 + number};
    // A new costume first clears out those that only the cache still holds. Null entries have a
    // count of 0 and stay, so a failed costume isn't tried again here.
    if (!m_sets.contains(costume))
        std::erase_if(m_sets, [](auto& entry) {
            return entry.first.first == SpriteFamily::Premium && entry.second.use_count() == 1;
        });
    return Find(costume);
}

void SpriteSets::LoadCommonLooks() {
    // m_common keeps both looks from being released. It may hold the shadow, but that keeps the
    // real set alive through `arrived`.
    for (const Key& key : {Key{SpriteFamily::Hero, 0}, Key{SpriteFamily::Npc, 0}})
        if (auto set = Find(key))
            m_common.push_back(std::move(set));
        else
            m_source.folder.FileLoadFail("LoadCommonLooks", 1, FilesOf(key)->normal, Loss::Fatal);
}

void SpriteSets::ReleaseUnused() {
    // A count of 1 means that the cache alone holds the set. Null entries, with 0, go too, so
    // their files are tried again when next asked for.
    std::erase_if(m_sets, [](auto& entry) { return entry.second.use_count() <= 1; });
    for (auto& [key, set] : m_sets) SendForSounds(key);
}

void SpriteSets::SendForSounds(Key key) {
    // m_loaded is called inside the job, so it must be able to run wherever jobs do. It can be
    // called repeatedly for one key.
    m_send([this, key]() -> std::function<void()> {
        m_loaded(key.first, key.second);
        return [] {};
    });
}
