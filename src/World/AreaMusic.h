#pragma once
// The areas of a zone: the one that the hero enters is announced, and its music follows him. Some occasions
// have music of their own, which goes before it.

#include "Places/Places.h"
#include "Sound/BackgroundMusic.h"
#include "World/World.h"

#include <set>

class AreaMusic {
public:
    // Marks that no table explains are written to that log, if there is one.
    AreaMusic(World& world, BackgroundMusic& music, XLog* unknownMarks, Places& places);

    const AreaInfo* area() const { return m_area; } // the one that was announced last

    void Restart(); // the hero comes from elsewhere
    void play_area_music();

private:
    struct Interval {
        Milliseconds start;
        Milliseconds length;
        bool Elapsed(Milliseconds now);
    };

    bool LookUp(std::uint8_t mark, Cell at);
    void PlayWedding();
    void PlayFixed(std::string_view track);
    void PlayArea();

    World& m_world;
    BackgroundMusic& m_music;
    XLog* m_unknownMarks;
    std::set<std::string> m_reported;

    Interval m_lookUp{0, 3000};
    Interval m_change{0, 10000};
    enum : int { None = -1, Fixed = -2, Wedding = -3 };
    int m_mark = None;    // of the area
    int m_playing = None; // the mark whose music plays, or what plays instead
    const AreaInfo* m_area = nullptr;
    std::string m_track; // of an area
    std::vector<Hook> m_hooks;
};
