#pragma once
// Announces the area that the hero enters and plays its music. On some occasions other music takes its
// place.

#include "Places/Places.h"
#include "Sound/BackgroundMusic.h"
#include "Support/Beat.h"
#include "World/World.h"

#include <set>

class AreaMusic {
public:
    // `unknownMarks`, which can be null, logs the marks on maps that no table explains.
    AreaMusic(World& world, BackgroundMusic& music, XLog* unknownMarks, Places& places);

    const AreaInfo* area() const { return m_area; } // the area that was announced last

    void Restart(); // call it when the hero has travelled
    void play_area_music();

private:
    bool LookUp(std::uint8_t mark, Cell at);
    void PlayWedding();
    void PlayFixed(std::string_view track);
    void PlayArea();

    World& m_world;
    BackgroundMusic& m_music;
    XLog* m_unknownMarks;
    std::set<std::string> m_reported;

    Beat m_lookUp{3000};
    Beat m_change{10'000};
    enum : int { None = -1, Fixed = -2, Wedding = -3 };
    int m_mark = None;    // the mark of the hero's area
    int m_playing = None; // the mark whose music is playing, or the number of other music
    const AreaInfo* m_area = nullptr;
    std::string m_track; // the area's music
    std::vector<Hook> m_hooks;
};
