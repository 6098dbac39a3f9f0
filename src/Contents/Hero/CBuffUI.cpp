#include "Hero/CBuffUI.h"

#include "Interface/Ui.h"
#include "Support/At.h"

// The window itself is beyond the screen's right edge, so that clicks on its icons reach the world.
CBuffUI::CBuffUI(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .at = {801, 0}, .size = {10, 80}}}, m_world{game.world},
      m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{226, 29, "P_ETC_PACKET", "P_BUFF_ICON", 1, &CBuffUI::RecvBuffIcon}});
    m_places.Attach({
        {EnterPlace::MainBar, [](CBuffUI& icons) { icons.m_ui.windows.ShowWindow(1, Id); }},
        {ZonePlace::Effects, &CBuffUI::ExpireZoneBuffs},
        {MovePlace::HeroDone, &CBuffUI::Follow},
        {ResetPlace::Collections, &CBuffUI::Clear},
    });
}

void CBuffUI::RecvBuffIcon(PacketReader in) {
    const int kind = in.u8();
    const bool on = in.u8() != 0;
    const auto seconds = in.u16();
    Buff buff{.item = in.u32(), .ofZone = kind < 2, .until = {}};
    if (seconds > 0) buff.until = Deadline::In(seconds, m_world.now());
    SetBuffIcon(kind == 0 || kind == 2 ? 1 : 0, buff, on);
}

// The same item can be in both rows.
void CBuffUI::SetBuffIcon(std::size_t number, const Buff& buff, bool on) {
    Row& row = m_rows.at(number);
    const auto known = std::ranges::find(row, buff.item, &Buff::item);
    if (!on) {
        if (known != row.end()) row.erase(known);
    } else if (known != row.end()) {
        const bool ends = known->until && !buff.until; // the icon had a remaining time, and now has none
        known->until = ends ? Deadline::In(1, m_world.now()) : buff.until;
    } else if (row.size() < MostIcons) {
        row.push_back(buff);
    }
}

void CBuffUI::Follow() {
    // States of the hero, and the items whose icons show them.
    constexpr std::pair<int, std::uint32_t> icons[] = {
        {0, 49901}, {1, 49902}, {9, 49911}, {10, 49910}, {11, 49501}};
    for (const auto& [state, item] : icons) {
        const bool holds = m_world.hero().effects.Has(state);
        if (std::exchange(At(m_states, state), holds) != holds)
            SetBuffIcon(1, {.item = item, .ofZone = false, .until = {}}, holds);
    }
    for (Row& row : m_rows)
        std::erase_if(
            row, [now = m_world.now()](const Buff& buff) { return buff.until && buff.until->IsOver(now); });
}

void CBuffUI::ExpireZoneBuffs() {
    for (Row& row : m_rows) std::erase_if(row, [](const Buff& buff) { return buff.ofZone; });
}

void CBuffUI::Clear() {
    m_rows = {};
    m_states = {};
}

void CBuffUI::DrawContent(const Canvas& canvas) {
    constexpr int side = 35, rowStep = 40;
    for (int y = 5; const Row& row : m_rows) {
        Point at{0, y};
        for (const Buff& buff : row) {
            at.x -= side;
            canvas.Fill(Rect::at(at, {side, side}), Argb(0x80000000));
            DrawSlotIcon(canvas, at,
                         {.icon = m_world.data.itemPictures.Icon(m_world.data.itemImages.IconOf(buff.item))});
            if (buff.until)
                canvas.Text(at + Point{5, 5}, "$P$9" + std::to_string(buff.until->Seconds(m_world.now())));
        }
        y += rowStep;
    }
}
