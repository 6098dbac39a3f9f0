#pragma once
// The map of the zone, or of the town in it, in the middle of the view: where the hero is, and what the
// server marks. Tab and its buttons open and close it.

#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/Minimap/MinimapFiles.h"

class Minimap {
public:
    explicit Minimap(const GameTools& game);

    struct Mark {
        std::uint32_t serial, zone;
        Cell at;
        bool visible;
        std::string name;
    };

    bool visible() const { return m_visible; }
    void ToggleVisible();
    bool Hide(); // false when it wasn't there
    const std::vector<Mark>& marks() const { return m_marks; }

private:
    void RecvMarkListStart(PacketReader in);
    void RecvMarkList(PacketReader in);
    void RecvMarkListEnd(PacketReader in);
    void RecvMarkChange(PacketReader in);

    void Load();
    bool PressKey(const KeyEvent& key);
    void TrackTown();
    void Draw(const RenderTarget& screen);
    void Fade();
    const Mark* DrawMarks(const RenderTarget& view, Point origin, Colour light) const;
    void DrawHero(const RenderTarget& view, Point origin, Colour light) const;
    void DrawTexts(const RenderTarget& view, Point origin, const Mark* pointed) const;
    const MinimapSection* section() const;
    int key() const; // of the zone's own map; 0: it has none
    // Between the cells too. Nothing outside of what is shown.
    std::optional<PointF> OnMap(PointF cell) const;
    void ShowButtons();

    const GameTools m_game;
    MinimapInfo m_info;
    const MinimapTown* m_town = nullptr;
    bool m_visible = false;
    int m_alpha = 0;
    Milliseconds m_faded = 0;
    std::vector<Mark> m_marks;
    bool m_complete = false; // the server has told all of them

    CRecvRegistHandler<Minimap> m_packets;
    Hook m_arriving;
    PlaceHooks<Minimap> m_places; // last: the first to go
};
