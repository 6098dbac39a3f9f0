/*
 * Keeps the account's characters in LoginData in step with the game server. Handlers for the
 * server's packets change the slots and let LoginFlow show the hero selection or a message. The
 * answers about a new, deleted or restored character don't repeat what was asked, so the request
 * is stored in LoginData before it is sent and looked up when the answer comes. Selecting a
 * character ends this phase and starts the entry into the world.
 */
#include "Scenes/CharacterList.h"

#include "Support/GameText.h"

namespace {

constexpr std::size_t NameLength = 12;
constexpr int DeletionFlag = 4; // a bit in a character's kind

// The members are read in the order written here, which is the order in the packet. Moving one
// would shift all values after it.
CharacterSlot ReadSlot(PacketReader in) {
    CharacterSlot slot{.name = in.name(),
                       .choice = {in.u8(), in.u8(), in.u8()},
                       .level = in.u16(),
                       .id = in.u32(),
                       .deletion_wait = in.u8(),
                       .grade = in.u16(),
                       .form = in.u32(),
                       .special_form = in.u8()};
    // Must be read before the next line removes the flag. Kind 6 with a wait of 0 becomes kind 2
    // with a wait of 1: the added 1 keeps a marked character apart from an unmarked one, which has
    // 0.
    const bool leaves = slot.choice.kind >= DeletionFlag;
    slot.choice.kind &= DeletionFlag - 1;
    slot.deletion_wait = leaves ? slot.deletion_wait + 1 : 0;
    return slot;
}

} // namespace

CharacterList::CharacterList(CFenNetMngr& net, LoginFlow& flow, ClientState& state, const FrameClock& clock)
    : m_net{net}, m_flow{flow}, m_data{flow.data()}, m_state{state}, m_clock{clock}, m_packets{net.game(),
                                                                                               *this} {
    const auto early = [&state](auto handler) { return BeforeTheGame(state, handler); };
    m_packets.Attach({
        {233, 0, early(&CharacterList::RecvAccountOk)},
        {238, 0, early(&CharacterList::RecvAccountOk2)},
        {244, 0, early(&CharacterList::RecvCharNewOk)},
        {243, 0, early(&CharacterList::RecvCharDdd)},
        {245, 0, early(&CharacterList::RecvCharDeleteOk)},
        {241, 1, early(&CharacterList::RecvCharListSubDelfail)},
        {241, 3, early(&CharacterList::RecvCharListSubRestoreok)},
    });
}

void CharacterList::RecvAccountOk(PacketReader in) {
    m_net.log().Print("=========Game Server Packet Start============");
    // Taken before the slots are replaced, to tell below whether the selected slot still holds the
    // same character.
    const auto before = m_data.hero().id;
    // The packet may have fewer entries than there are slots; the rest must be empty.
    m_data.slots = {};
    auto slot = m_data.slots.begin();
    for (auto entry : in.entries(3, 29)) {
        *slot = ReadSlot(entry);
        m_net.log().Print("캐릭터 이름 %s 캐릭터 성별 %d ", GameText{slot->name}, slot->choice.gender);
        ++slot;
    }
    if (m_data.hero().empty() || m_data.hero().id != before) { // the characters belong to another account
        // Selects the first filled slot, or slot 0 if the account has no characters.
        const auto first = std::ranges::find_if_not(m_data.slots, &CharacterSlot::empty);
        m_data.selected = first == m_data.slots.end() ? 0 : static_cast<int>(first - m_data.slots.begin());
    }
    m_data.penalty = {};
    m_data.serverChosen = false;
    m_flow.enter_select_hero();
}

void CharacterList::RecvAccountOk2(PacketReader in) {
    m_net.log().Print("RECV::P_ACCOUNT_OK2 GameServerConnectSuccess");
    m_data.penalty = {};
    for (auto entry : in.entries(3, 4)) {
        const AccountPenalty penalty{entry.u8(), entry.u8(), entry.u16()};
        // The first entry with a time wins: of 0, 60 and 30 seconds, 60 is kept. This works only
        // because the penalty was cleared before the loop.
        if (m_data.penalty.seconds == 0 && penalty.seconds != 0) m_data.penalty = penalty;
    }
    const auto& [reason, times, seconds] = m_data.penalty;
    m_net.log().Print("penalty_info : %d \t %d \t %d", reason, times, seconds);
    m_flow.enter_select_hero();
}

void CharacterList::SendCharNew(std::string_view name) {
    // The answer brings only the new id. RecvCharNewOk takes name and choice from LoginData, so
    // both must stay as they were sent until then.
    m_data.newName = CutText(name, NameLength);
    m_net.log().Print("SEND::P_CHAR_NEW");
    const auto [gender, look, kind] = m_data.choice;
    m_net.game().Send(PacketWriter{240, 0}
                          .name(m_data.newName)
                          .u8(static_cast<std::uint64_t>(gender))
                          .u8(static_cast<std::uint64_t>(look))
                          .u8(static_cast<std::uint64_t>(kind)));
    m_flow.show_login_msgbox(LoginMsg::Creating);
}

void CharacterList::RecvCharDdd() { m_flow.show_login_msgbox(LoginMsg::NameTaken); }

void CharacterList::RecvCharNewOk(PacketReader in) {
    const auto free = std::ranges::find_if(m_data.slots, &CharacterSlot::empty);
    // Without an empty slot the new character isn't listed, but the player still returns to the
    // hero selection.
    if (free != m_data.slots.end()) {
        *free = {.name = m_data.newName, .choice = m_data.choice, .level = 1, .id = in.u32()};
        m_data.Select(free->id);
    }
    m_flow.enter_select_hero();
}

void CharacterList::SendCharDelete() { Request(true, "SEND::P_CHAR_DELETE", {242, 0}); }
void CharacterList::SendCharListSubDelrestore() {
    Request(false, "SEND::P_CHAR_LIST_SUB_DELRESTORE", {241, 2});
}

void CharacterList::Request(bool deletes, std::string_view log, PacketWriter packet) {
    const Moment now{m_clock.GetElapsedMs()};
    // One request at a time, because the answers don't say which character they mean.
    if (m_data.deletion.IsOnItsWay(now)) return;
    const auto id = m_data.hero().id;
    // Stores the id and the kind of request, which SetDeletionWait needs to find the slot.
    m_data.deletion.Ask(now, {id, deletes});
    m_net.log().Print(log);
    m_net.game().Send(packet.u32(id));
}

void CharacterList::RecvCharDeleteOk() { SetDeletionWait(true, CharacterSlot::MarkedForDeletion); }
void CharacterList::RecvCharListSubRestoreok() { SetDeletionWait(false, 0); }
void CharacterList::RecvCharListSubDelfail() {
    SetDeletionWait(true, 0);
    // Shown last, because SetDeletionWait may switch to the hero selection.
    if (!m_data.entering) m_flow.show_login_msgbox(LoginMsg::CannotDelete);
}

// The player may have turned to another character meanwhile.
void CharacterList::SetDeletionWait(bool deletes, int hours) {
    // Only an open request of the same kind counts: the answer to a restoration can't settle a
    // deletion.
    const auto request =
        m_data.deletion.Take([&](const DeletionRequest& open) { return open.deletes == deletes; });
    const auto slot =
        request ? std::ranges::find(m_data.slots, request->id, &CharacterSlot::id) : m_data.slots.end();
    // Reached without a matching request, or when the character is no longer in the list.
    if (slot == m_data.slots.end()) return;
    slot->deletion_wait = hours;
    const int question = deletes ? LoginMsg::ReallyDelete : LoginMsg::ReallyRestore;
    // Closes the question only if it is about this character. One about another character stays
    // open.
    if (m_data.message == question && m_data.hero().id == slot->id) m_flow.enter_select_hero();
}

void CharacterList::SendSelectChar() {
    const auto id = m_data.hero().id;
    m_net.log().Print("SEND::P_SELECT_CHAR %d", id);
    // Sends the id without its top four bits, so 0x10000005 goes out as 5. Deleting and restoring
    // send the whole id.
    m_net.game().Send(PacketWriter{2, 0}.u16(100).u16(100).u32(id & 0x0FFFFFFF));
    m_state.ScreenState = Screen::EnteringWorld;
    // CEnterGameNetwork only ever raises this value, so without the reset a second entry would
    // start with the progress of the first.
    m_state.WorldEntryProgress = 0;
}
