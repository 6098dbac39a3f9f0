/*
 * Keeps the hero's party in step with the server. A list of members comes as one packet with their
 * number, followed by one packet for each member, and the marks on the characters are renewed once
 * the list is complete. Reports of changes lead to a new request, but while a list is awaited they
 * only set m_changed, which RecvInfobegin turns into one further request. Abilities arrive
 * separately: one of the party's own and up to two shared ones.
 */
#include "Party/Party.h"

#include "Party/PartySystem.h"
#include "Play/CharacterMenu.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"

namespace {

constexpr TextId SomebodyAsks{260, 0}, DoYouAccept{57, 0}; // as for a trade

constexpr TextId PartyName{323, 3}; // also the name of the button on the main bar

constexpr int StateNames = 237, RankNames = 238; // groups of texts

// Unnumbered entries follow their predecessor, so Quit is 12 and Refuse 22. The values go to the
// server and must not shift.
enum Command { AskToJoin = 11, Quit, Accept = 21, Refuse, AskForList = 31, AskIntoTeam = 51 };

void SendCharGroupCommand(CFenNetMngr& net, Command command) { net.game().Send({43, command}); }
void SendCharGroupInvite(CFenNetMngr& net, Command how, std::uint32_t character) {
    net.game().Send(PacketWriter{43, how}.u32(character));
}

} // namespace

Party::Party(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {43, 33, &Party::RecvInvitewait},
        {43, 41, &Party::RecvInfobegin},
        {43, 42, &Party::RecvInfodata},
        {43, {43, 44, 45}, &Party::Changed}, // somebody came, went or leads
        {43, 46, &Party::RecvAbileffect},
    });
    m_packets.ReadAlong({{4, 0, &Party::Meet}});
    m_places.Attach({{ResetPlace::PartyWindows, &Party::Reset}});
    m_invitation = game.invitations.Add({.box = WindowId::PartyAgree,
                                         .option = RequestKind::Groups,
                                         .windows = {WindowId::Lottery, WindowId::Fabrication}});
    m_hooks = {
        ProvideDialog(game.ui, {WindowId::PartyAgree}), game.ui.windows.Provide<PartySystem>(*this),
        game.ui.windows.AddRows(WindowId::WellPaper, "Party", [this](Controls& bar) { AddToMainBar(bar); }),
        game.characterMenu.Add(CharacterMenu::Party, [this](const char_type& who) { Invite(who.id()); })};
}

void Party::AddToMainBar(Controls& bar) {
    bar.Buttons({{BarButtonId::Party,
                  {178, 66},
                  BarButton(6),
                  [this] { m_game.ui.windows.Toggle(PartySystem::Id); },
                  {.hoverText = PartyName}}});
}

// During this contest the same invitation is sent as one into the team.
void Party::Invite(std::uint32_t character) {
    const bool isInTeam = m_game.world.ask.contest() == Contest::BattleOfTheWarrior;
    SendCharGroupInvite(m_game.net, isInTeam ? AskIntoTeam : AskToJoin, character);
}

void Party::Refresh() {
    // Cleared before asking, so that only changes reported after this request cause another one.
    m_changed = false;
    m_list.Ask(m_game.world.now());
    SendCharGroupCommand(m_game.net, AskForList);
}

// However much changes while the list is on its way, one more list tells it.
void Party::Changed() {
    if (m_list.IsOnItsWay(m_game.world.now()))
        m_changed = true;
    else
        Refresh();
}

// A member comes into sight.
void Party::Meet(PacketReader in) {
    const auto id = in.skip(4).u32();
    // This only sets the mark and never clears it. A member met before the list is complete gets
    // it from MarkMembers at the end of the list.
    if (auto* who = m_game.world.characters.find_char_index(id); who && Has(id)) who->identity.party = true;
}

void Party::MarkMembers() {
    for (char_type& character : m_game.world.characters.all()) character.identity.party = Has(character.id());
}

// Doesn't wait for an answer: the list is emptied first, so that MarkMembers then takes the mark
// from every character. Without members nothing is sent.
void Party::Leave() {
    if (m_members.empty()) return;
    SendCharGroupCommand(m_game.net, Quit);
    m_game.ui.windows.ShowWindow(0, PartySystem::Id);
    m_members.clear();
    MarkMembers();
}

void Party::Reset() {
    m_members.clear();
    // With 0 expected, member packets still on their way are dropped by RecvInfodata.
    m_expected = 0;
    m_changed = false;
    m_list.Forget();
    m_ability.reset();
    m_shared = {};
}

// The party's own ability comes first, then the shared ones, three at most. Empty places are left
// out, so the rows close up.
std::vector<Party::Ability> Party::abilities() const {
    std::vector<Ability> all;
    for (const auto& ability : {m_ability, m_shared[0], m_shared[1]})
        if (ability) all.push_back(*ability);
    return all;
}

// Packets of the server.

void Party::RecvInvitewait(PacketReader in) {
    m_game.invitations.Receive(m_invitation,
                               {Sprintf(m_game.chat.Text(SomebodyAsks), in.text(13)),
                                m_game.chat.Text(PartyName), m_game.chat.Text(DoYouAccept)},
                               [this](bool yes) { SendCharGroupCommand(m_game.net, yes ? Accept : Refuse); });
}

void Party::RecvInfobegin(PacketReader in) {
    m_members.clear();
    m_expected = in.u8();
    // The wait ends here, at the head of the list, and not with its last member. Changes reported
    // from now on ask for a new list at once.
    m_list.Take();
    // For an empty list no member packet follows that would renew the marks.
    if (m_expected == 0) MarkMembers();
    if (m_changed) Refresh();
}

void Party::RecvInfodata(PacketReader in) {
    // Members beyond the announced number are ignored.
    if (m_members.size() >= m_expected) return;
    // The fields are read in the order of the packet: id, name, rank, state. Rank and state are
    // reduced to 0 or 1 to choose between two texts.
    Member member{.id = in.u32(), .name = in.name()};
    member.rank = m_game.chat.Text(RankNames, in.u8() != 0);
    member.state = m_game.chat.Text(StateNames, in.u8() != 0);
    m_members.push_back(std::move(member));
    if (m_members.size() == m_expected) MarkMembers();
}

// A new ability replaces the old one. Abilities of two groups are added instead.
void Party::RecvAbileffect(PacketReader in) {
    enum State { On = 1, Off, Ended = 4 };
    constexpr int firstShared = 13, endOfShared = 19, untold = 21, eachGroup = 3;
    constexpr int firstSimple = 12, simpleNames = 6, forms = 306;
    const int type = in.u16(), state = in.u16(), extended = in.u16();
    m_game.world.log.Print("RECV::P_CHAR_GROUP_ABILEFFECT : MURI Type : %d, State : %d, Type_Ex : %d", type,
                           state, extended);
    if (state != On && state != Off && state != Ended) return;
    // Type 12 without an extended number gives name 0 and type 15 gives name 3; extended number 13
    // gives name 19.
    const Ability ability{extended == 0 ? type - firstSimple : extended + simpleNames, state == On};
    const bool shared = extended >= firstShared && extended < endOfShared;
    const bool onlyTold = state == Ended && extended >= endOfShared && extended < untold;
    // Extended numbers 13 to 15 use the first place and 16 to 18 the second. A shared ability is
    // removed when it goes off, whereas the party's own stays as a resting one until it has ended.
    if (shared)
        m_shared[(extended - firstShared) / eachGroup] = state == On ? std::optional{ability} : std::nullopt;
    else if (!onlyTold)
        m_ability = state == Ended ? std::nullopt : std::optional{ability};
    // Texts 4 to 6 tell of on, off and ended, and 7 to 9 say the same for shared abilities and for
    // those that are only told: a shared one switched on gives 7.
    const int form = (state == On ? 4 : state == Off ? 5 : 6) + (shared || onlyTold ? 3 : 0);
    m_game.world.Tell({forms, form}, NoticeColour::Green, m_game.chat.Text(AbilityNames, ability.name));
}
