#pragma once
// The sprite sets of everything that stands on the map. Each set is read when it is first needed.
//
//     character.sprite = sets.get_npc_image(npc.image);
//
// A character holds its set, which keeps it in memory. At a change of zone ReleaseUnused frees the others.
// When a character's pictures are missing or damaged, people look like hero 0, beasts and NPCs like NPC 0. A
// failed file isn't read again before the next release.
//
// Reading takes longer than a frame. Once SetSend has been called, sets are read in the background, and a
// shadow is shown until the pictures are there: always draw Newest(set).

#include "Data/SpriteSet.h"
#include "Support/Errands.h"

#include <functional>
#include <map>
#include <optional>
#include <utility>

enum class SpriteFamily { Hero, Npc, Avatar, Object, Premium };

class SpriteSets {
public:
    using Set = std::shared_ptr<const SpriteSet>;

    // A costume's file begins with the costume's number plus `premiumOffset`.
    SpriteSets(const ImageSource& source, std::uint32_t premiumOffset)
        : m_source{source}, m_premiumOffset{premiumOffset} {}

    // Null only when the common set is missing as well.
    Set get_hero_image(int number);
    Set get_npc_image(int image);
    // Null when there is no file: the caller decides what to show instead.
    Set get_obj_image(int number);
    Set load_avatar_image(int slot); // `slot` counts from 0 to the number of avatars
    // Unused costumes are freed before the next one is read.
    Set get_premium_image(int group, int number);

    void SetAvatarCount(int count) { m_avatarCount = count; }

    // Reads the common sets that stand in for missing ones. Reports those that can't be read.
    void LoadCommonLooks();
    // How to read sets in the background. Until this is called they are read at once.
    void SetSend(std::function<void(Errands::Errand)> send) { m_send = std::move(send); }

    void ReleaseUnused();
    // `loaded` is called for every set that was read, and for those that ReleaseUnused has kept, so that
    // their sounds are loaded. It can run on the background thread.
    void SetLoaded(std::function<void(SpriteFamily, int number)> loaded) { m_loaded = std::move(loaded); }

private:
    using Key = std::pair<SpriteFamily, int>;
    struct Files {
        std::string normal;
        std::string attack;
    };

    static std::optional<Files> FilesOf(Key key);
    Set Find(Key key);
    Set Begin(Key key);
    Set Read(Key key, const Files& files) const;
    void Take(Key key, const std::weak_ptr<SpriteSet>& standIn, const Set& set);
    Set CommonLook(Key key);
    void SendForSounds(Key key);

    ImageSource m_source;
    std::uint32_t m_premiumOffset;
    int m_avatarCount = 0;
    std::function<void(SpriteFamily, int)> m_loaded = [](SpriteFamily, int) {};
    std::function<void(Errands::Errand)> m_send = [](const Errands::Errand& errand) { errand()(); };
    std::map<Key, Set> m_sets; // null for a set that couldn't be read
    std::vector<Set> m_common; // these are never freed
};
