#pragma once
// The sprite sets of everything that stands on the map, each read when somebody first asks for it.
//
//     character.sprite = sets.get_npc_image(npc.image);
//
// Whoever draws a set holds it, so it never goes away under him. At a zone change ReleaseUnused forgets the
// others. Whoever has no pictures of his own, or damaged ones, looks like all others of his kind: people like
// hero 0, beasts and NPCs like NPC 0. What couldn't be read isn't tried again before the next release.
//
// Reading takes longer than a frame. Once there is somebody to send for it, a shadow stands in until the
// pictures are there: Newest(set) is what to draw.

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

    // Costume files are marked with their number plus a fixed offset.
    SpriteSets(const ImageSource& source, std::uint32_t premiumOffset)
        : m_source{source}, m_premiumOffset{premiumOffset} {}

    // Nothing only when the common look is missing too.
    Set get_hero_image(int number);
    Set get_npc_image(int image);
    // Nothing when there is no file: who asks knows what to show instead.
    Set get_obj_image(int number);
    Set load_avatar_image(int slot); // from 0 to the number of avatars
    // Costumes that nobody wears any more make room for the next one.
    Set get_premium_image(int group, int number);

    void SetAvatarCount(int count) { m_avatarCount = count; }

    // What everybody can look like is there from the start. A missing one is reported.
    void LoadCommonLooks();
    // Until then everything is read at once.
    void SetSend(std::function<void(Errands::Errand)> send) { m_send = std::move(send); }

    void ReleaseUnused();
    // Told of every set that was read and of those that ReleaseUnused left: their sounds are due. It may be
    // the thread that is sent which tells.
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
    std::map<Key, Set> m_sets; // nothing for those that couldn't be read
    std::vector<Set> m_common; // never forgotten
};
