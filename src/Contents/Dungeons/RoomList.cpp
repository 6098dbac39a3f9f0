/*
 * Fetches the rooms from the server and collects the leaders' messages. A list arrives in three
 * parts: the header opens the dungeons, the entries gather unseen, and the end makes them visible.
 * Ask and Refresh both lead to such a list, and m_searching tells them apart at the end: only a
 * list from Ask fires OnAnswer.
 */
#include "Dungeons/RoomList.h"

#include "Dungeons/CInstDungeonUI.h"
#include "Dungeons/DungeonFields.h"
#include "Support/At.h"

#include <algorithm>

using namespace DungeonFields;

namespace {

enum Request { AskRooms = 105, LeaveList = 114, SearchRooms = 119 };
void SendIndun(CFenNetMngr& net, Request what) { net.game().Send({225, what}); }

} // namespace

RoomList::RoomList(const GameTools& game, DungeonTable& dungeons)
    : m_game{game}, m_dungeons{dungeons}, m_packets{game.net.game(), *this} {
    constexpr auto main = "P_HUNTERCLUB";
    m_packets.Attach({
        {225, 106, main, "P_INDUN_HC_LIST_HEADER", 1, &RoomList::RecvListHeader},
        {225, 107, main, "P_INDUN_HC_LIST", 1, &RoomList::RecvList},
        {225, 115, main, "P_INDUN_HC_LIST_END", 1, &RoomList::RecvListEnd},
        {225, 121, main, "P_INDUN_HC_PROMOTION", 1, &RoomList::RecvPromotion},
    });
}

void RoomList::Ask() {
    m_searching = false; // in case the server hasn't answered
    m_asked.Ask(m_game.world.now());
    SendIndun(m_game.net, AskRooms);
}

void RoomList::Refresh() {
    constexpr Milliseconds pause = 10'000;
    const Milliseconds now = m_game.world.now();
    // The first call goes out at once because m_refreshed is empty. After a request at 5,000 ms
    // the next one is possible at 15,000. Clear doesn't touch this time, so the pause outlasts it.
    if (m_refreshed && now < *m_refreshed + pause) return;
    m_refreshed = now;
    m_searching = true;
    SendIndun(m_game.net, SearchRooms);
}

void RoomList::Close() { SendIndun(m_game.net, LeaveList); }

void RoomList::ForgetCalls() { m_calls.clear(); }

void RoomList::Clear() {
    m_rooms.Clear();
    m_calls.clear();
    m_searching = false;
    m_asked.Forget();
    m_dungeons.CloseAll();
}

void RoomList::RecvListHeader(PacketReader in) {
    // Indexed by the dungeon's number itself, hence one entry more than the highest number. Place
    // 0 stays unused, since 0 marks an empty place in the packet.
    std::array<bool, HighestDungeon + 1> known{};
    for (int place = 0; place < HighestDungeon; ++place) {
        const int dungeon = InRange(in.u8(), HighestDungeon);
        if (dungeon == 0) continue;
        if (std::exchange(At(known, dungeon), true) || !m_dungeons.Open(dungeon))
            throw KtMsgDispatch::E_Error::BadField;
    }
    m_rooms.Begin();
}

void RoomList::RecvList(PacketReader in) {
    for (PacketReader entry : in.entries(44)) {
        DungeonRoom room{.number = entry.u32()};
        // Number 0 ends the list, and the rest of the packet is ignored.
        if (room.number == 0) return;
        room.dungeon = InRange(entry.u8(), HighestDungeon);
        room.difficulty = InRange(entry.u8(), HighestDifficulty);
        room.members = InRange(entry.u8(), MostMembers);
        room.secret = InRange(entry.u8(), 1) == 1;
        room.message = NotEmpty(entry.text(LongestMessage));
        room.leader = NotEmpty(entry.name());
        // Entries depend on the header that came before: a room is refused if its dungeon isn't
        // open, and so is a number that has already arrived in this list.
        const Dungeon* dungeon = m_dungeons.Find(room.dungeon);
        if (!dungeon || !dungeon->open ||
            std::ranges::count(m_rooms.arriving, room.number, &DungeonRoom::number) > 0)
            throw KtMsgDispatch::E_Error::BadField;
        m_rooms.Add(std::move(room));
    }
}

// Only now the visible list changes, because the player must see which room is being joined.
void RoomList::RecvListEnd() {
    // The old rows are taken out first, so that they can be compared with the new ones by room
    // number.
    const auto before = std::exchange(m_rooms.rows, {});
    if (HaveMoved(before, m_rooms.End(), &DungeonRoom::number))
        m_game.ui.presses.OnRows(CInstDungeonUI::Id, CInstDungeonUI::Rooms);
    if (std::exchange(m_searching, false)) return;
    // An answer that is no longer awaited must not open anything; the server is told that the
    // player has left the list.
    if (m_asked.Arrives(m_game.world.now()))
        OnAnswer();
    else
        Close();
}

void RoomList::RecvPromotion(PacketReader in) {
    const auto number = in.u32();
    const int dungeon = InRange(in.u8(), HighestDungeon);
    const int difficulty = InRange(in.u8(), HighestDifficulty);
    const auto message = NotEmpty(in.text(LongestMessage));
    const auto leader = NotEmpty(in.name());
    if (!m_game.ui.windows.IsShown(WindowId::CInstDungeonUI)) return;
    const auto& texts = m_game.ui.texts;
    // Keeps growing when the oldest message makes way for a new one. From the 21st message on, the
    // size of m_calls no longer shows that something has arrived.
    ++m_heard;
    if (m_calls.size() >= MostCalls) m_calls.pop_front();
    m_calls.push_back(Sprintf("%d / %s / %s / %s / %s", number, DungeonName(texts, dungeon),
                              DifficultyName(texts, difficulty), message, leader));
}
