#pragma once
// The map of the zone, or of the town in it, in the middle of the view: where the hero is, and what the
// server marks. Tab and its buttons open and close it.

#include "Minimap/MinimapFiles.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class Minimap {
public:
    explicit Minimap(const GameTools& game);

    struct Mark {
        std::uint32_t serial, zone;
        Cell at;
        int state; // 0: it isn't shown
        std::string name;
    };
    // The map while it is drawn, for who adds something to it.
    struct Sheet {
        const Minimap& map;
        const RenderTarget& view;
        Point corner; // on the screen
        int section;  // its number
        Colour light;

        std::optional<Point> At(Cell cell) const; // nothing outside of what is shown
        void Picture(Cell cell, const ImgRecord& picture, float scale) const;
    };

    bool visible() const { return m_visible; }
    void ToggleVisible();
    bool Hide(); // false when it wasn't there
    const std::vector<Mark>& marks() const { return m_marks; }
    int StateAt(int zone, Cell cell) const; // of the mark there; 0 when there is none
    void SetState(int zone, Cell cell, int state);

    // The map with all its marks, also in somebody else's window. Returns the mark that the pointer means.
    const Mark* DrawSheet(const RenderTarget& view, Point corner, int alpha);
    Size size() const { return section() ? section()->size : Size{}; }
    Event<void(const Sheet&)> OnDraw;
    Event<void(int zone, std::uint32_t message)> OnNews; // a mark has changed, and the server says why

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
    const Mark* DrawMarks(const Sheet& sheet) const;
    void DrawHero(const Sheet& sheet) const;
    void DrawTexts(const RenderTarget& view, Point origin, const Mark* pointed) const;
    const MinimapSection* section() const;
    int key() const;   // of the zone's own map; 0: it has none
    int shown() const; // the key of that or of the town's
    // Between the cells too. Nothing outside of what is shown.
    std::optional<PointF> OnMap(PointF cell) const;
    void AddToMainBar(Controls& bar);
    bool WouldHideOthers() const;

    const GameTools& m_game;
    MinimapInfo m_info;
    const MinimapTown* m_town = nullptr;
    bool m_visible = false;
    int m_alpha = 0;
    Milliseconds m_faded = 0;
    std::vector<Mark> m_marks;
    bool m_complete = false; // the server has told all of them

    CRecvRegistHandler<Minimap> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Minimap> m_places;
};
