/*
 * Keeps the list of dungeons that the server sends, either whole in one packet or as a packet that
 * starts a new list followed by one packet for each row. Rows stay in the order of arrival,
 * because the player's choice goes back as a position in the list. Two developers' commands close
 * the window or add a row by hand.
 */
#include "DragonBoard/DragonBoard.h"

#include "DragonBoard/CLegendOfDragon.h"
#include "Play/Chat/Chat.h"

namespace {

constexpr std::size_t Most = 255; // the server can't number more

void SendEnter(CFenNetMngr& net, int place) { net.game().Send(PacketWriter{226, 22}.u8(place)); }

} // namespace

DragonBoard::DragonBoard(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    constexpr auto main = "P_ETC_PACKET";
    m_packets.Attach({
        {226, 21, main, "P_DRAGON_DUNGEON_STATUS_ANS", 0, &DragonBoard::RecvStatusAns},
        {226, 26, main, "P_DRAGON_DUNGEON_STATUS_ANS_POINT", 0, &DragonBoard::RecvStatusAnsPoint},
        {226, 27, main, "P_DRAGON_DUNGEON_STATUS_ANS_ENTER_INFO", 0, &DragonBoard::RecvStatusAnsEnterInfo},
        {226, 28, main, "P_DRAGON_DUNGEON_STATUS_ANS_ENTER_INFO_END", 0, [](DragonBoard&) {}},
    });
    m_hooks = {
        game.ui.windows.Provide<CLegendOfDragon>(*this),
        game.chat.commands.Add({
            {"dol",
             [this](const CClientCommand::Words& typed) {
                 // The first word is the command itself, so "dol" alone does nothing.
                 if (typed.size() > 1) Close();
             },
             ForWhom::Developers},
            {"dolpush", [this](const CClientCommand::Words& typed) { Try(typed); }, ForWhom::Developers},
        })};
}

void DragonBoard::Close() { m_game.ui.windows.ShowWindow(0, CLegendOfDragon::Id); }

void DragonBoard::Enter(int row) {
    // Positions are sent counted from 1. The last possible row, 254, goes out as 255 and still
    // fits the byte.
    SendEnter(m_game.net, row + 1);
    Close();
}

// Replaces the old list.
void DragonBoard::Begin(PacketReader& in) {
    // Read in two steps, because the order in which a call's arguments are evaluated isn't fixed.
    const int first = in.i32(), second = in.i32();
    m_points = Sprintf("%d / %d", first, second);
    m_rows.clear();
    if (m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(1, CLegendOfDragon::Id);
}

void DragonBoard::Add(PacketReader& in, bool withItem) {
    constexpr std::size_t itemName = 25;
    constexpr int thousand = 1000;
    // Dungeon and price are counted from 1 in the packet and from 0 here, while the entry is taken
    // as it is. The reads must keep the packet's order, since each moves the reader on.
    Row row{.dungeon = in.u8() - 1};
    row.price = static_cast<Price>(in.u8() - 1);
    row.need = in.u16();
    if (withItem) {
        row.item = in.text(itemName);
        row.items = in.u8();
    }
    row.entry = static_cast<Entry>(in.u8());
    // Sent in thousands: 25 becomes 25000.
    row.other = in.skip(1).u16() * thousand;
    if (m_rows.size() < Most) m_rows.push_back(std::move(row));
}

void DragonBoard::RecvStatusAns(PacketReader in) {
    constexpr int entries = 8;
    Begin(in);
    // Without an item a row takes 8 bytes: 1 + 1 + 2 + 1, one skipped, and 2.
    for (PacketReader entry : in.entries(entries, 8)) Add(entry, false);
}

void DragonBoard::Try(const CClientCommand::Words& typed) {
    constexpr std::size_t arguments = 7;
    if (typed.size() <= arguments)
        return m_game.world.notices.add_notice_line(
            "/dolpush [ID] [Type:1-point, 2-event, 3-item] [Need] [Item] [ItemCount] "
            "[Button:0-No admit, 1-admit, 2-etc] [EtcPoint: *1000]",
            NoticeColour::Blue);
    // A developer's command that acts like the server's packet.
    const auto number = [&typed](std::size_t argument) {
        // A word that isn't a number gives 0. As a type, 0 becomes -1, which the window shows as
        // "Error".
        return static_cast<std::uint16_t>(std::atoi(typed[argument].c_str()));
    };
    if (m_rows.size() < Most)
        m_rows.push_back({.dungeon = number(1) - 1,
                          .price = static_cast<Price>(number(2) - 1),
                          .need = number(3),
                          .item = typed[4],
                          .items = number(5),
                          .entry = static_cast<Entry>(number(6)),
                          .other = number(7) * 1000});
}
