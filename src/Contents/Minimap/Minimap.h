#pragma once
// The map of the zone, or of a town in it, in the middle of the view. It shows the hero and the server's
// marks. The Tab key and two buttons open and close it.

#include "Minimap/MinimapFiles.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Support/Listing.h"

class Minimap {
public:
    explicit Minimap(const GameTools& game);

    struct Mark {
        std::uint32_t serial, zone;
        Cell at;
        int state; // 0: hidden
        std::string name;
    };
    // The map while it is being drawn, for features that add something to it.
    struct Sheet {
        const Minimap& map;
        const RenderTarget& view;
        Point corner; // on the screen
        int section;  // number of the visible map
        Colour light;

        std::optional<Point> At(Cell cell) const; // nothing when the cell isn't on the map
        void Picture(Cell cell, const ImgRecord& picture, float scale, Colour colour) const;
    };

    bool visible() const { return m_visible; }
    void ToggleVisible();
    bool Hide(); // false when the map wasn't open
    const std::vector<Mark>& marks() const { return m_marks.rows; }
    int StateAt(int zone, Cell cell) const; // state of the mark at this cell; 0: none
    void SetState(int zone, Cell cell, int state);

    // Draws the map with all marks, also in other windows. Returns the mark under the pointer.
    const Mark* DrawSheet(const RenderTarget& view, Point corner, int alpha);
    Size size() const { return section() ? section()->size : Size{}; }
    Event<void(const Sheet&)> OnDraw;
    // A mark has changed, and the server has a message about it.
    Event<void(int zone, std::uint32_t message)> OnNews;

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
    int key() const;   // key of the zone's own map; 0: none
    int shown() const; // key of the visible map: the zone's or the town's
    // Also for positions between cells. Nothing when the position isn't on the map.
    std::optional<PointF> OnMap(PointF cell) const;
    void AddToMainBar(Controls& bar);
    bool WouldHideOthers() const;

    const GameTools& m_game;
    MinimapInfo m_info;
    const MinimapTown* m_town = nullptr;
    bool m_visible = false;
    int m_alpha = 0;
    Milliseconds m_faded = 0;
    Listing<Mark> m_marks;

    CRecvRegistHandler<Minimap> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Minimap> m_places;
};
