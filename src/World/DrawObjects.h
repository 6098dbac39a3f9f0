#pragma once
// Everything in the world that the current frame shows, sorted from back to front. It is collected once a
// frame, after all characters have moved:
//
//     build_draw_list(list, world);
//     for (int place = 0; place < list.count(); ++place) Draw(list[place]);
//
// A map object hides the characters who stand behind its base line: they are drawn just before it. Characters
// who aren't hidden are drawn after all map objects.

#include "World/World.h"

struct DrawObject {
    std::shared_ptr<const ImgRecord> picture; // stays valid until the next frame
    Point at;
    char_type* character = nullptr; // null for a map object
};

class DrawObjectBuffer {
public:
    static constexpr int Most = 4095;
    static constexpr std::uint32_t InFront = 0x7FFFFFF8; // in front of all map objects

    void Clear();
    // Drops objects beyond the limit. Those at the same depth keep their order, with characters last.
    void Add(std::uint32_t zorder, DrawObject object);
    void Sort();

    int count() const { return static_cast<int>(m_objects.size()); }
    const DrawObject& operator[](int place) const { return m_objects[m_order[place].object]; } // sorted
    const DrawObject* Find(const char_type* character) const; // null when the character isn't visible
    std::uint32_t zorder(int place) const { return static_cast<std::uint32_t>(m_order[place].depth >> 32); }

private:
    struct Entry {
        std::uint64_t depth;
        std::uint32_t object;
    };
    std::vector<DrawObject> m_objects;
    std::vector<Entry> m_order;
};

// Lets the animations of all characters and of the visible map objects go on, and collects what is visible.
void build_draw_list(DrawObjectBuffer& list, World& world);

// Whether a map object hides the hero.
bool IsHeroHidden(const DrawObjectBuffer& list, const char_type& hero);
