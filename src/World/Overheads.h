#pragma once
// What is shown over characters' heads: names, titles, signs, guild marks and speech. It is drawn over the
// world and under the windows.
//
//     overheads.Say(*speaker, {{"$9Li Wei: hello"}}, Argb(0x80004060));
//     overheads.titles[*hero] = {{"The Brave", 14}, {"Doctor", 0}};

#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/InputState.h"
#include "Places/Places.h"
#include "World/DrawObjects.h"
#include "World/GuildMarks.h"
#include "World/HeadBox.h"
#include "World/PerCharacter.h"

#include <variant>

class Overheads {
public:
    Overheads(World& world, CFenNetMngr& net, const InputState& input, CFontMng& fonts, GuildMarks& marks,
              Places& places);
    Overheads(const Overheads&) = delete;

    // Shows what a character says, for three seconds or until the same character speaks again.
    void Say(const char_type& speaker, std::vector<HeadRow> rows, Colour ground);
    bool Speaks(const char_type& character);

    // Shown while the pointer is on the character.
    struct Title {
        std::string text;
        int grade = 0;
    };
    struct Titles {
        Title fame, degree;
    };
    PerCharacter<Titles> titles;

    // The signs of merchants.
    PerCharacter<std::vector<HeadRow>> boards;
    std::uint32_t boardUnderPointer() const { return m_litBoard; } // the merchant's id, or NoCharacter

private:
    struct Balloon {
        std::vector<HeadRow> rows;
        Colour ground;
        Milliseconds until = 0;
    };

    void Update();
    void DrawWhatIsOver(const RenderTarget& view, const DrawObject& who);
    void DrawMark(const RenderTarget& view, const char_type& character);
    void DrawNames(const RenderTarget& view);
    void DrawGroup(const TextPainter& text, std::span<const char_type* const> group, const char_type* lit);
    void DrawTitles(const TextPainter& text, const Titles& has, Point head) const;
    Point HeadOf(const char_type& character, std::size_t rows); // where a box with this many rows stands

    void RecvCharDegreeTitleOther(PacketReader in);
    void RecvCharInfoExtMark(PacketReader in);
    void RecvCharInfoFametitle(PacketReader in);
    void RecvUserShopTitle(PacketReader in);
    void RecvUserShopTitleDel(PacketReader in);

    World& m_world;
    const InputState& m_input;
    CFontMng& m_fonts;
    GuildMarks& m_marks;
    std::uint32_t m_litBoard = NoCharacter; // in the last frame
    PerCharacter<Balloon> m_balloons;
    PerCharacter<std::monostate> m_marked; // characters whose names are marked in red
    CRecvRegistHandler<Overheads> m_packets;
    std::vector<Hook> m_hooks;
};
