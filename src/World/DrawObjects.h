#pragma once
// What the picture shows of the world, from the back to the front. It is gathered once a frame, when
// everybody has moved:
//
//     build_draw_list(list, world);
//     for (int place = 0; place < list.count(); ++place) Draw(list[place]);
//
// An object of the map hides whoever stands behind its base line. He is drawn just before it; who isn't
// hidden comes after all objects of the map.

#include "World/World.h"

struct DrawObject {
    std::shared_ptr<const ImgRecord> picture; // lives until the next frame, whatever happens in this one
    Point at;
    char_type* character = nullptr; // nothing for an object of the map
};

class DrawObjectBuffer {
public:
    static constexpr int Most = 4095;
    static constexpr std::uint32_t InFront = 0x7FFFFFF8; // of all objects of the map

    void Clear();
    // Does nothing when there are too many. Those at the same depth keep their order, characters last.
    void Add(std::uint32_t zorder, DrawObject object);
    void Sort();

    int count() const { return static_cast<int>(m_objects.size()); }
    const DrawObject& operator[](int place) const { return m_objects[m_order[place].object]; } // once sorted
    const DrawObject* Find(const char_type* character) const; // nothing when he isn't seen
    std::uint32_t zorder(int place) const { return static_cast<std::uint32_t>(m_order[place].depth >> 32); }

private:
    struct Entry {
        std::uint64_t depth;
        std::uint32_t object;
    };
    std::vector<DrawObject> m_objects;
    std::vector<Entry> m_order;
};

// Only what is seen. Of all that stands on the map, objects that aren't seen stand still.
void build_draw_list(DrawObjectBuffer& list, World& world);

// Whether something of the map stands before him.
bool IsHeroHidden(const DrawObjectBuffer& list, const char_type& hero);
