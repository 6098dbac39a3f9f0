#include "Play/Invitations.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "Support/TextCode.h"

namespace {

constexpr int Notice = 304; // a sound
constexpr Milliseconds Pause = 3000;
constexpr Colour Good = Argb(0xFF008000);
constexpr Colour Bad = Argb(0xFF800000);

// How a request meets what the player does already, in the order of InvitationFrom.
struct RequestRow {
    int box;
    std::optional<RequestKind> option = {};     // by which he refuses all of its kind
    std::vector<InvitationFrom> withdraws = {}; // others that are open: they get a no
    std::vector<int> windows = {};              // that refuse it while they are open
    bool whileSelling = false;
    bool endsTalks = true; // he turns to the other player
};
using enum InvitationFrom;
const std::array<RequestRow, static_cast<std::size_t>(InvitationFrom::Count)> Rows{{
    {WindowId::ItemTradeAgree, {}, {}, {WindowId::Lottery}},
    {WindowId::PartyAgree, RequestKind::Groups, {}, {WindowId::Lottery, WindowId::Fabrication}},
    {WindowId::AllianceAgree, {}, {Partner, Party, Opponent}, {}, true},
    {WindowId::MatchAgree, RequestKind::Matches, {Partner, Party, Ally}, {WindowId::Lottery}},
    {WindowId::BuddyAgree, RequestKind::Buddies, {}, {}, true, false},
    {WindowId::RaidPartyAgree, RequestKind::Clubs, {}, {WindowId::Lottery}, true, false},
    {WindowId::GuildFrontWin, {}, {}, {}, true, false},
    {WindowId::BudyWarpAgree, {}, {Partner, Party, Ally, Opponent, Buddy, Club, Guild}, {}, true},
    {WindowId::GuildFrontWin, {}, {}, {}, true, false},
}};
const RequestRow& RowOf(InvitationFrom who) { return Rows[static_cast<std::size_t>(who)]; }

} // namespace

Invitations::Invitations(Ui& ui, CFenNetMngr& net, World& world, Places& places, const ServerOptions& options)
    : m_ui{ui}, m_net{net}, m_world{world}, m_options{options} {
    m_hooks = {
        world.OnIntroduced.Add([this] {
            constexpr int Novice = 5; // by his fame: somebody will show him round
            if (m_world.own.fame_rank <= Novice) SetQuestDialogState(0, 1);
        }),
        places.reset.Add(ResetPlace::Invitations, [this] { cancel_pending_requests(); }),
        places.exitMenu.Add(ExitMenuPlace::Menu, // under which nothing can be answered
                            [this](int) {
                                cancel_pending_requests();
                                return false;
                            }),
    };
}

bool Invitations::IsPending(InvitationFrom who) const { return m_ui.windows.IsShown(RowOf(who).box); }

bool Invitations::IsBusyFor(InvitationFrom who) const {
    const auto& row = RowOf(who);
    return (!row.whileSelling && isSelling()) ||
           std::ranges::any_of(row.windows, [this](int id) { return m_ui.windows.IsShown(id); }) ||
           m_ui.windows.IsPopupActive() || m_ui.held.HoldsWindows();
}

// Asks the same again without a pause after the player's no, which would leave him no time for anything else.
bool Invitations::Insists(InvitationFrom who, const std::vector<std::string>& lines) {
    const auto now = m_ui.clock.GetElapsedMs();
    std::erase_if(m_refused, [now](const Refused& old) { return now > old.until; });
    const auto same = std::ranges::find_if(
        m_refused, [&](const Refused& old) { return old.who == who && old.lines == lines; });
    if (same == m_refused.end() || who == InvitationFrom::Himself) return false;
    same->until = now + Pause;
    return true;
}

bool Invitations::Receive(InvitationFrom who, std::vector<std::string> lines, const Answer& answer) {
    const auto& row = RowOf(who);
    if ((row.option && m_options.Refuses(*row.option)) || Insists(who, lines)) return answer(false), false;
    const auto inTheWay =
        std::ranges::find_if(row.withdraws, [this](auto other) { return IsPending(other); });
    if (inTheWay != row.withdraws.end()) m_ui.windows.ShowWindow(0, RowOf(*inTheWay).box);
    const auto box = m_ui.windows.Find<Dialog>(row.box);
    if (!box || IsBusyFor(who)) return answer(false), false;
    if (row.endsTalks) OnReceived();
    const auto refuse = [this, who, lines, answer](Milliseconds pause) {
        m_refused.push_back({who, lines, m_ui.clock.GetElapsedMs() + pause});
        answer(false);
    };
    auto question =
        Question::YesOrNo(std::move(lines), [=](bool yes) { yes ? answer(true) : refuse(Pause); });
    question.unanswered = [=] { refuse(Pause / 3); }; // the other one may have taken a step
    question.surprises = true;
    box->Ask(std::move(question));
    return true;
}

void Invitations::cancel_pending_requests() {
    for (const auto& row : Rows) m_ui.windows.ShowWindow(0, row.box);
    OnCancelled();
}

void Invitations::Ask(int dialog, std::vector<std::string> lines, const Answer& answer, int mode) {
    auto question = Question::YesOrNo(std::move(lines), answer);
    question.unanswered = {}; // only the player himself
    if (auto asked = m_ui.windows.Find<Dialog>(dialog)) asked->Ask(std::move(question), mode);
}

std::vector<std::string> Invitations::Texts(int group, int first, int count) const {
    std::vector<std::string> texts;
    for (int i = first; i < first + count; ++i) texts.push_back(Text(group, i));
    return texts;
}

void Invitations::Tell(int group, int index, Colour colour) { m_world.Tell({group, index}, colour); }

void Invitations::AskBuddy(std::uint32_t character, const std::string& name) {
    Receive(InvitationFrom::Buddy, {Sprintf(Text(356, 0), name), Text(356, 1), Text(356, 2)},
            [this, character](bool yes) {
                m_net.game().Send(PacketWriter{192, 7}.u32(character).u8(yes));
            });
}

void Invitations::AskMatch(std::uint32_t combat, const std::string& name) {
    Receive(InvitationFrom::Opponent, {Sprintf(Text(320, 3), name), Text(320, 4), Text(320, 5)},
            [this, combat](bool yes) {
                m_net.game().Send(PacketWriter{209, 22}.u32(combat).u8(yes));
                if (!yes) return;
                Tell(320, 7, Good);
                Tell(320, 8, Good);
                m_ui.playSound(Notice);
                BeginMatch();
            });
}

void Invitations::AskAtNpc(AtNpc what, std::uint32_t npc) {
    auto hero = m_world.hero().identity.serial;
    const struct {
        KtNetwork& to;
        PacketWriter packet;
        int texts;
        int lines;
    } rows[] = {
        {m_net.current(), PacketWriter{97, 1}.u32(npc), m_world.zones.number() == 24 ? 243 : 242, 4},
        {m_net.game(), PacketWriter{75, 120}.u8(npc), 244, 5},
        {m_net.game(), PacketWriter{76, 11}.u32(hero).upTo(30), 328, 4},
        {m_net.game(), PacketWriter{76, 13}.u32(hero), 329, 4},
    };
    int kind = static_cast<int>(what);
    auto& [to, packet, texts, lines] = rows[kind - 1];
    m_ui.windows.ShowWindow(0, WindowId::MakeChannelChattingRoom); // it would lie there too
    Ask(
        WindowId::Miscellaneous, Texts(texts, 0, lines),
        [&to = to, packet = packet](bool yes) {
            if (yes) to.Send(packet);
        },
        kind);
}

void Invitations::AskAboutUnionHouse(int house, int auctionMode) {
    Ask(WindowId::GeneralConfirmWindow, Texts(370, 0, 2), [=, this](bool yes) {
        ShowUnionHouseInfoPanel();
        if (yes) m_net.game().Send(PacketWriter{45, 115}.u16(house).u16(auctionMode));
    });
}

void Invitations::AskForSiegeSupport(int side) {
    Ask(WindowId::SiegeSupportAgree, {Text(227, side) + " " + Text(227, 3)}, [this](bool yes) {
        if (!yes) return;
        if (!m_ui.windows.ShowWindow(1, WindowId::CannonShotUI)) NotBuilt("The cannon")();
        m_ui.windows.ShowWindow(0, WindowId::Inventory);
    });
}

void Invitations::AskForName() {
    Ask(
        WindowId::GeneralMessageBox, Texts(371, 0, 3),
        [this](bool yes) {
            std::string name{
                CutText(m_ui.windows.Find<AgreeDialog>(WindowId::GeneralMessageBox)->typed(), 12)};
            if (!yes || name.empty()) return;
            if (m_world.data.words.check_char_name(name)) {
                m_net.game().Send(PacketWriter{226, 3}.text(name, 13));
            } else {
                Tell(116, 0, Bad);
                Tell(117, 0, Bad);
                AskForName();
            }
        },
        10);
}

// First whether he wants it at all; then how he shall be led, or whether he is sure.
void Invitations::OfferTutorial(int step) {
    Ask(
        WindowId::TutorialStart, Texts(292, 49, 2),
        [=, this](bool yes) {
            if (step == 1) {
                SetQuestDialogState(1, 99);
                if (yes) m_ui.playSound(Notice);
                return OfferTutorial(yes ? 2 : 3);
            }
            SetQuestDialogState(1, step == 2 ? 10 : 9);
            Tell(292, step == 3 && !yes ? 67 : 51, Good);
            m_ui.playSound(Notice);
            if (yes) SubmitChatLine("/charmark on");
        },
        step);
}

void Invitations::AskForQuestItems(const std::string& text, std::uint32_t dialogue, std::uint16_t answer) {
    auto keep = [=, this] {
        m_net.game().Send(PacketWriter{85, 6}.u32(dialogue).u16(answer + 1u).chars(" ", 72).upTo(130));
    };
    auto give = [=, this] {
        auto now = m_ui.clock.GetElapsedMs();
        if (m_itemsSent && now - *m_itemsSent <= 1000) return;
        m_itemsSent = now;
        PacketWriter packet{85, 6};
        packet.u32(dialogue).u16(answer);
        auto items = GetItemsForQuest();
        for (std::size_t i = 0; i < items.size(); ++i) {
            if (i == 18) packet.u32(0);
            packet.u32(items[i]);
        }
        m_net.game().Send(packet.upTo(130));
    };
    m_ui.windows.ShowMessageBox(GameMessageBox::Quest,
                                {.lines = {text}, .yes = give, .no = keep, .close = keep});
}
