#pragma once
// The sprite sets of everything that stands on the map, each read when somebody first asks for it.
//
//     character.sprite = sets.get_npc_image(npc.image); // nothing when it can't be read
//
// Whoever draws a set holds it, so it never goes away under him. At a zone change ReleaseUnused forgets the
// others. A set that couldn't be read isn't tried again before that.

#include "Data/SpriteSet.h"

#include <functional>
#include <map>
#include <utility>

enum class SpriteFamily { Hero, Npc, Avatar, Object, Premium };

class SpriteSets {
public:
    using Set = std::shared_ptr<const SpriteSet>;

    // Costume files are marked with their number plus a fixed offset.
    SpriteSets(const ImageSource& source, std::uint32_t premiumOffset)
        : m_source{source}, m_premiumOffset{premiumOffset} {}

    Set get_hero_image(int number); // hero 0 when there is none of that number
    Set get_npc_image(int image);   // looks like NPC 0 when it has no file
    Set get_obj_image(int number);
    Set load_avatar_image(int slot); // from 0 to the number of avatars
    // Costumes that nobody wears any more make room for the next one.
    Set get_premium_image(int group, int number);

    void SetAvatarCount(int count) { m_avatarCount = count; }

    void ReleaseUnused();
    // Told of every set that was read, and of those that ReleaseUnused left: their sounds are due.
    void SetLoaded(std::function<void(SpriteFamily, int number)> loaded) { m_loaded = std::move(loaded); }

private:
    template <typename Load>
    Set Find(SpriteFamily family, int number, Load&& load);

    ImageSource m_source;
    std::uint32_t m_premiumOffset;
    int m_avatarCount = 0;
    std::function<void(SpriteFamily, int)> m_loaded = [](SpriteFamily, int) {};
    std::map<std::pair<SpriteFamily, int>, Set> m_sets; // nothing for those that couldn't be read
};
