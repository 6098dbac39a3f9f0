/*
 * Exchanges recruiting packets with the server, keeps the received applicants, offers and text,
 * and opens the windows that show them. A request starts at a person in the world or with a typed
 * chat command. The server then names a view, which m_view keeps, and the later handlers use it to
 * decide which window to open. Lists arrive as a start, their entries and an end. Requests for a
 * view call choice.Await() before sending, and Show opens a window only if choice.Arrives()
 * agrees.
 */
#include "Guild/Recruiting.h"

#include "Guild/RecruitingWindows.h"
#include "Play/Chat/Chat.h"
#include "Play/NpcServices.h"
#include "Play/QuestSteps.h"
#include "Support/GameText.h"

namespace {

constexpr int Words = 376, Notes = 375; // groups of texts

// Second numbers of the packets that are sent. They count on from SetText, so Request is 14 and
// Cancel 15, and a name inserted in between would shift those after it. 17 is left out, being the
// number of an incoming packet.
enum Ask { AskView = 1, SetText = 10, AskList, Admission, Rejection, Request, Cancel, Check, AskLast = 18 };

} // namespace

Recruiting::Recruiting(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    // Packet 2 only stores the view. It has to arrive before the packets whose handlers read
    // m_view.
    m_packets.Attach({
        {74, 2, [](Recruiting& self, PacketReader in) { self.m_view = in.u8(); }},
        {74, 3, &Recruiting::RecvInfo},
        {74, 4, &Recruiting::RecvReqlistStart},
        {74, 5, &Recruiting::RecvReqlistEnd},
        {74, 6, &Recruiting::RecvReqlist},
        {74, 7, &Recruiting::RecvRecruitlistStart},
        {74, 8, &Recruiting::RecvRecruitlistEnd},
        {74, 9, &Recruiting::RecvRecruitlist},
        {74, 17, &Recruiting::RecvCheckAck},
        {74, 19, &Recruiting::RecvError},
        {74, 20, [](Recruiting& self) { self.m_game.ui.windows.ShowWindow(0, GuildApply::Id); }},
    });
    auto& windows = game.ui.windows;
    // The callbacks hold this object, so their hooks are kept as its members.
    m_hooks = {windows.Provide<GuildRecruit>(*this), windows.Provide<GuildApply>(*this),
               game.services.Provide(NpcService::GuildRecruits,
                                     [&game](const NpcCall&) {
                                         game.world.choice.Await();
                                         game.net.game().Send({74, AskView});
                                     }),
               game.chat.steps.Add(ChatStep::GuildJoining, [this](std::string& line) { return Type(line); }),
               game.places.reset.Add(ResetPlace::GuildWindows, [this] { Reset(); })};
}

void Recruiting::Reset() {
    m_view = ShowText;
    m_applicants.Clear();
    m_offers.Clear();
    m_text.clear();
}

// Each command exists twice; after the second form the name of a guild follows.
bool Recruiting::Type(const std::string& line) {
    constexpr int kinds = 4;
    constexpr Ask asks[kinds] = {Check, Cancel, AskLast, AskList};
    // Without a space find returns npos, and min turns that into the length, so the whole line is
    // the word.
    const auto end = std::min(line.find(' '), line.size());
    const auto word = line.substr(0, end);
    for (int number = 0; number < 2 * kinds; ++number) {
        const auto& known = m_game.chat.Text(Words, number);
        // Every word starts with an empty text, so a missing command would match anything if it
        // weren't skipped.
        if (known.empty() || !word.starts_with(known)) continue;
        // Numbers 0 to 3 are the first forms and 4 to 7 the second: number 6 gives 6 % 4 = 2,
        // AskLast.
        const Ask ask = asks[number % kinds];
        // A cancellation opens no window, so it is sent without Await. The guild's name may be
        // absent and is then sent empty.
        if (ask == Cancel) {
            const auto rest = SplitString(line.substr(end), " ", true);
            Send(Cancel, "P_BANGPA_JOIN_REQCANCEL_REQ", rest.empty() ? "" : CutText(rest[0], 12), 128);
            return true;
        }
        if (ask == AskList)
            for (const int id : {GuildApply::Id, GuildRecruit::Id}) m_game.ui.windows.ShowWindow(0, id);
        m_game.world.choice.Await();
        m_game.net.game().Send({74, ask});
        return true;
    }
    return false;
}

void Recruiting::Show(int window, int mode) {
    if (m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(mode, window);
}

// Logs and sends a packet that consists of one name. The callers pass 32 as size for a player and
// 128 for a guild.
void Recruiting::Send(int sub, const char* log, std::string_view name, std::size_t size) {
    m_game.world.log.Print("[::SEND::] [P_BANGPA_JOIN - %s] name %s", log, GameText{std::string{name}});
    m_game.net.game().Send(PacketWriter{74, sub}.text(name, size));
}

void Recruiting::Advertise(const std::string& text) {
    m_game.net.game().Send(PacketWriter{74, SetText}.text(text, 81));
}
void Recruiting::Admit(const std::string& name) { Send(Admission, "P_BANGPA_JOIN_ADMIT_REQ", name, 32); }
void Recruiting::Refuse(const std::string& name) {
    Send(Rejection, "P_BANGPA_JOIN_REFUSE_REQ", name, 32);
    // The row disappears at once, without waiting for a new list. name must not refer to a string
    // inside the rows, because erase_if moves them while it compares.
    std::erase_if(m_applicants.rows, [&](const Applicant& applicant) { return applicant.name == name; });
}
void Recruiting::Apply(const std::string& guild) { Send(Request, "P_BANGPA_JOIN_REQUEST_REQ", guild, 128); }
// New players learn this in a quest.
void Recruiting::AnswerOffer(const std::string& guild) {
    Apply(guild);
    m_game.quests.Answer(14, "방파 입문 버튼 클릭");
}

// The packet has a text, or six numbers that aren't shown.
void Recruiting::RecvInfo(PacketReader in) {
    if (in.u8() != 0) m_text = in.text(80);
    if (m_view == ShowText) Show(GuildRecruit::Id, GuildRecruit::Notice);
    if (m_view != ShowApplicants) return;
    // The window opens with an empty list, and the applicants follow in packets of their own.
    m_applicants.Clear();
    Show(GuildRecruit::Id, GuildRecruit::Applicants);
}

void Recruiting::RecvReqlistStart() {
    // Hidden until RecvReqlistEnd shows it with the complete list.
    m_game.ui.windows.ShowWindow(0, GuildRecruit::Id);
    m_applicants.Begin();
}

void Recruiting::RecvReqlist(PacketReader in) {
    for (auto entry : in.entries(in.u8(), 14)) {
        m_applicants.Add({entry.name(), entry.u16()});
    }
}

void Recruiting::RecvReqlistEnd() {
    // The list is finished before the window opens on it.
    m_applicants.End();
    if (m_view == ShowApplicants) Show(GuildRecruit::Id, GuildRecruit::Applicants);
}

void Recruiting::RecvRecruitlistStart() {
    m_game.ui.windows.ShowWindow(0, GuildApply::Id);
    m_offers.Begin();
}

void Recruiting::RecvRecruitlist(PacketReader in) {
    // The first byte is the row, the second is skipped, and the third tells a text from a pair of
    // names.
    const std::size_t row = in.u8();
    const bool isText = in.skip(1).u8() != 0;
    if (isText) {
        // A text belongs to an offer whose names have already arrived; for any other row it is
        // dropped.
        if (row < m_offers.arriving.size()) m_offers.arriving[row].text = in.rest(127);
    } else {
        // Braces evaluate from left to right, so the guild is read before its master. A call with
        // parentheses wouldn't guarantee that order.
        m_offers.Add({in.name(), in.name()});
    }
}

void Recruiting::RecvRecruitlistEnd() {
    m_offers.End();
    if (m_view == ShowOffers || m_view == ShowMoreOffers) Show(GuildApply::Id);
}

void Recruiting::RecvCheckAck(PacketReader in) {
    m_game.world.Tell({Notes, 14}, NoticeColour::Red, in.rest());
}

void Recruiting::RecvError(PacketReader in) {
    constexpr int closes = 12;
    // The error is also the number of its text, so error 3 shows {375, 3}. Only error 12 closes
    // the window as well.
    const int error = in.u8();
    m_game.world.log.Print("RECV::P_BANGPA_JOIN_ERROR %d", error);
    if (error == closes) m_game.ui.windows.ShowWindow(0, GuildApply::Id);
    m_game.world.Tell({Notes, error});
}
