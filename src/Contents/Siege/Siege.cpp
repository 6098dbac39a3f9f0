/*
 * Joins the castle war's packets, the player's requests and the windows that show their results.
 * The constructor registers handlers that either feed m_war or fill the records which the windows
 * read through the accessors. For guilds and growth, ServeSteward marks a choice as awaited and
 * sends a request, and the handler of the answer opens the window only if that choice arrives.
 * m_war.runs is the shared switch: RecvFightingTime sets it, EndWar clears it, and the hooks for
 * silent NPCs, fights and kits depend on it.
 */
#include "Siege/Siege.h"

#include "Interface/Dialogs/CHPBar.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/PlayController.h"
#include "Siege/CannonShotUI.h"
#include "Siege/CastleWindows.h"
#include "Siege/WarfarePointUI.h"
#include "Support/GameText.h"

namespace {

constexpr TextId BattleForCastle{469, 0};

// Names without a number continue from the one before, so RefuseFight is sent as 102 and
// WithdrawFromSiege as 185. A name inserted between them would change what the server receives.
enum Request {
    AcceptFight = 101,
    RefuseFight,
    ApplyForSiege = 184,
    WithdrawFromSiege,
    AskGrowth = 190,
    DevelopCastle = 192,
    AskGuilds = 198,
    AskOwner = 221
};

} // namespace

Siege::Siege(const GameTools& game, Minimap& minimap, Talk& talk, FightItems& items)
    : m_game{game}, m_minimap{minimap}, m_war{game.world}, m_packets{game.net.game(), *this}, m_places{
                                                                                                  game.places,
                                                                                                  *this} {
    // Logs the packet before the handler changes any state. std::invoke lets the handler be a
    // member function or a lambda.
    const auto logged = [](auto handler) {
        return [handler](Siege& siege, PacketReader in) {
            siege.m_war.Log(in);
            std::invoke(handler, siege, in);
        };
    };
    const auto shownNowhere = [](Siege&, PacketReader) {};
    // For packets that concern only the war's state: the member function is called on m_war, not
    // on the Siege.
    const auto reads = [logged](auto read) {
        return logged([read](Siege& siege, PacketReader in) { std::invoke(read, siege.m_war, in); });
    };
    m_packets.Attach({
        {75, 100, &Siege::RecvFightingAsk},
        {75, 113, logged(&Siege::RecvFightingTime)},
        {75, {103, 115, 118, 161, 176, 194, 211, 212, 213, 214}, logged(shownNowhere)},
        {75, 119, logged([](Siege& siege, PacketReader) { siege.EndWar(); })},
        {75, 183, logged(&Siege::RecvDestStatus)},
        {75, 191, &Siege::RecvDevStatus},
        {75, 193, &Siege::RecvDevUp},
        {75, 195, reads(&War::ReadApplicants)},
        {75, 196, reads(&War::ReadDamage)},
        {75, 199, logged(&Siege::RecvStatusAns)},
        {75, 210, &Siege::RecvCastleView},
        {75, {220, 226, 227}, reads(&War::ReadFight)},
        {75, 222, logged([](Siege& siege, PacketReader in) { siege.m_owner = CastleOwner::Read(in); })},
        {75, 225,
         logged([](Siege& siege, PacketReader in) { siege.ShowTotem(std::min<int>(in.u16(), 100)); })},
        {75, 228,
         logged([](Siege& siege, PacketReader in) { siege.m_war.ReadBattle(in, siege.m_game.world.now()); })},
        {75, 229, logged(&Siege::RecvBoard)},
        {75, 230, logged(&Siege::RecvClear)},
        {75, 231, reads(&War::ReadAlliance)},
        {75, 234, reads(&War::ReadRanking)},
        {75, 235, logged(&Siege::RecvUiClear)},
    });
    m_places.Attach({
        {KeyPlace::SiegeDisplay, &Siege::SwitchRows},
        {ResetPlace::Siege, &Siege::Clear},
    });
    auto& windows = game.ui.windows;
    m_challenge = game.invitations.Add(
        {.box = WindowId::GuildFrontWin, .whileSelling = true, .closes = Closes::Nothing});
    m_hooks = {
        talk.isSilent.Add([this](const char_type& npc) {
            // They are silent only during a war and on a castle's field. field() is tested for
            // presence, not for its value, so the castle with index 0 counts too.
            constexpr std::uint32_t silent[] = {213, 214, 2019, 2020};
            return m_war.runs && m_war.field() && std::ranges::count(silent, npc.identity.proto) > 0;
        }),
        game.world.ask.castleFight.Add([this] { return m_war.runs; }),
        items.kits.Add([this] { return KitHere(); }),
        windows.Provide<BangpaSiege>(*this),
        windows.Provide<BangpaSiegeListView>(*this),
        windows.Provide<BangpaCastleDev>(*this),
        windows.Provide<BangpaSiegeView>(*this),
        windows.Provide<OldCastleInfo>(*this),
        windows.Provide<CannonShotUI>(*this),
        windows.Provide<WarfarePointUI>(*this),
        game.services.Provide(NpcService::Siege, [this](const NpcCall& call) { ServeSteward(call); }),
    };
}

// The kit is empty without a war, away from the castles' fields, and for a hero who neither
// defends nor attacks.
FightKit Siege::KitHere() const {
    if (!m_war.runs || !m_war.field()) return {};
    const auto side = m_war.HeroHere().side;
    return side == Standing::Defends   ? FightKits::Defenders
           : side == Standing::Attacks ? FightKits::Attackers
                                       : FightKit{};
}

// The weapon is left here as well as in EndWar, because EndWar returns at once when no war runs.
void Siege::Clear() {
    weapon.Leave();
    EndWar();
    m_war.Forget();
    m_entry = {};
    m_owner = {};
    m_growth = {};
    m_development.Forget();
    m_guilds.clear();
}

void Siege::WriteTo(OpenLog war, OpenLog points) {
    m_war.openLog = std::move(war);
    m_openPoints = std::move(points);
}

void Siege::MissName(std::uint16_t guild) {
    // The order of the tests matters: without a log the guild isn't entered in m_nameless, so it
    // can still be reported once a log is set. After that, each guild is reported once.
    if (!m_openPoints || !m_nameless.insert(guild).second) return;
    XLog& log = m_openPoints();
    // Lists the known applicants for comparison. The index starts again at 0 for each castle.
    for (std::size_t castle = 0; castle < m_war.castles.size(); ++castle)
        for (int index = 0; const auto& [known, name] : m_war.castles[castle].applicants)
            log.Print("Castle %d index %d name %s Guild ID %d", castle, index++, GameText{name}, known);
    log.Print("Not Find ID %d", guild);
}

// What the player can do.

void Siege::ServeSteward(const NpcCall& call) {
    enum { Owners, Guilds, Growth };
    auto& windows = m_game.ui.windows;
    // This window opens without waiting for an answer; the other choices go through the server.
    if (call.choice == Owners) return windows.Toggle(BangpaSiegeListView::Id);
    if (windows.IsShown(WindowId::GuildInfo)) return;
    windows.Close(ClosedByGuild);
    // The wait begins before the request is sent, so the handler of the answer finds it in place.
    m_game.world.choice.Await();
    if (call.choice == Guilds) {
        // RecvStatusAns merges entries into the list instead of replacing it, so old guilds would
        // stay without this.
        m_guilds.clear();
        m_game.net.game().Send({75, AskGuilds});
    } else if (call.choice == Growth) {
        m_game.net.game().Send({75, AskGrowth});
    }
}

// Sends one byte for each castle, in the order of their indexes. Ticking only the second castle
// logs 010 and sends the bytes 0, 1, 0; the command alone tells applying from withdrawing.
void Siege::Apply(const std::array<bool, Castles::Count>& castles, bool comes) {
    m_game.world.log.Print(comes ? "SEND::P_CHAR_BANGPA_SIEGE_APPLY %d%d%d"
                                 : "SEND::P_CHAR_BANGPA_SIEGE_CANCEL %d%d%d",
                           castles[0], castles[1], castles[2]);
    PacketWriter packet{75, comes ? ApplyForSiege : WithdrawFromSiege};
    for (const bool castle : castles) packet.u8(castle);
    m_game.net.game().Send(packet);
}

void Siege::AskAboutOwner(int castle) {
    // Forgets the previous answer, so that the owner of another castle isn't shown while this one
    // is awaited.
    m_owner = {};
    m_game.net.game().Send(PacketWriter{75, AskOwner}.u8(castle + 1));
}

// Only one request is under way at a time: further calls send nothing until RecvDevUp takes the
// answer or the wait ends otherwise. Works are counted from 0 here and from 1 in the packet, so
// work 2 is sent as 3.
void Siege::Develop(int work) {
    const auto now = m_game.world.now();
    if (m_development.IsOnItsWay(now)) return;
    m_development.Ask(now);
    m_game.ui.presses.Changed();
    m_game.net.game().Send(PacketWriter{75, DevelopCastle}.u8(work + 1));
}

// Shows more of the scoreboard, if it has entries for the hero's alliance.
bool Siege::SwitchRows(const KeyEvent& key) {
    if (!key.pressed || key.key != Key::Backquote || !m_game.input.key_ctrl) return false;
    const auto standings = m_war.StandingOf(m_war.guild());
    for (std::size_t castle = 0; castle < standings.size(); ++castle) {
        // The war holds two kinds of scores, and m_war.ranked tells which one counts. A first row
        // with 0 points means that there is nothing to show.
        const auto& score = m_war.ranked ? m_war.castles[castle].ranking : m_war.castles[castle].damage;
        if (standings[castle].side != Standing::Apart && score.rows[0].points != 0) {
            // Leaves the loop at once, since a second suitable castle would switch the rows back.
            m_war.allRows = !m_war.allRows;
            return true;
        }
    }
    return false;
}

// Packets of the server.

void Siege::RecvFightingAsk(PacketReader in) {
    // Serves both the player's choice and the automatic refusal below.
    const auto answer = [this](bool yes) {
        m_challenged = false;
        const int command = yes ? AcceptFight : RefuseFight;
        m_game.net.game().Send({75, command});
        m_game.net.log().Print("[::SEND::] [ P_CHAR_BANGPA - subcmd %d]", command);
    };
    // During a war the challenge is refused without asking the player.
    if (m_war.runs) return answer(false);
    const auto name = in.text(127);
    m_challenged =
        m_game.invitations.Receive(m_challenge, {name, m_game.ui.texts.GetGameText(BattleForCastle)}, answer);
}

// A war begins, or continues.
void Siege::RecvFightingTime(PacketReader in) {
    const int passed = in.u16(), total = in.u16();
    if (total < 2) return;
    // A first number of 0 gives a deadline of 0, any other gives the whole second number, counted
    // from now: 30 and 600 set it to 600.
    m_war.ends = Deadline::In(passed == 0 ? 0 : total, m_game.world.now());
    // The packet can come again during the war. Only the first one opens the window and prepares
    // the weapon; later ones just move the deadline.
    if (!std::exchange(m_war.runs, true)) {
        m_game.ui.windows.ShowWindow(1, WarfarePointUI::Id);
        weapon.BeginWar();
    }
    // The challenge is cancelled during a war.
    if (m_challenged) m_game.ui.windows.ShowWindow(0, WindowId::GuildFrontWin);
}

// When the gauge shows a boss, it stays as it is.
void Siege::ShowTotem(int left) {
    Ui& ui = m_game.ui;
    const auto shown = ui.windows.GetWindow(CHPBar::Id);
    // The gauge is the siege's own only if it is the very window that m_totem remembers. Without
    // an open gauge the test passes, and a new one may be opened.
    if (shown && shown != m_totem.lock()) return;
    if (left == 0) return CHPBar::Close(ui); // the totem has been destroyed
    CHPBar::ShowRatio(ui, static_cast<float>(left) / 100);
    // ShowRatio may have opened the window just now, so it is remembered afterwards.
    m_totem = ui.windows.GetWindow(CHPBar::Id);
}

void Siege::EndWar() {
    // Makes repeated calls harmless: the end can come from packet 119, from RecvClear or from
    // Clear.
    if (!std::exchange(m_war.runs, false)) return;
    m_war.allRows = false;
    // The boards are left alone; only what belongs to the fight is emptied.
    for (auto& castle : m_war.castles) {
        castle.fight = {};
        castle.applicants.clear();
        castle.damage = castle.ranking = {};
    }
    m_war.leaders.clear();
    weapon.Leave();
    ShowTotem(0);
    m_game.ui.windows.ShowWindow(0, WarfarePointUI::Id);
}

void Siege::RecvCastleView(PacketReader in) {
    constexpr int shown = 8, asCastle = 4;
    const int castle = in.u8();
    OldCastle read;
    read.owner = GuildNumber::Bare(static_cast<std::uint16_t>(in.u32()));
    read.guild = in.name();
    read.second = in.name();
    read.first = in.u16();
    read.last = in.u16();
    // The packet is read into a local first, so m_oldCastle keeps its content when the number is
    // another one or the targeted character is gone.
    if (castle != shown || !m_game.world.characters.find_char_index(m_game.controller.plan().target.id))
        return;
    m_oldCastle = std::move(read);
    if (m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(asCastle, WindowId::GuildInfo);
}

void Siege::RecvDestStatus(PacketReader in) {
    auto entry = SiegeEntry::Read(in);
    // Arrives() stands first, so it is called for every such packet, even if the entry is refused
    // or the window is already open.
    if (!m_game.world.choice.Arrives() || entry.entered == SiegeEntry::Refused ||
        m_game.ui.windows.IsShown(BangpaSiege::Id))
        return;
    m_entry = std::move(entry);
    m_game.ui.windows.ShowWindow(1, BangpaSiege::Id);
}

void Siege::RecvDevStatus(PacketReader in) {
    // An open window keeps its figures; RecvDevUp updates them one work at a time.
    if (m_game.ui.windows.IsShown(BangpaCastleDev::Id)) return;
    m_growth = CastleGrowth::Read(in);
    if (m_game.world.choice.Arrives()) m_game.ui.windows.ShowWindow(1, BangpaCastleDev::Id);
}

void Siege::RecvDevUp(PacketReader in) {
    // The wait ends even if the number below is out of range, so the player can ask again.
    m_development.Take();
    const std::size_t number = in.u8();
    // Works are numbered from 1. Refusing 0 keeps the unsigned index from wrapping around.
    if (number < 1 || number > m_growth.works.size()) return;
    auto& work = m_growth.works[number - 1];
    work.degree = in.u8();
    work.points = in.u32();
    work.required = in.u32();
}

// The list may come in several packets, and twice when the player has asked twice.
void Siege::RecvStatusAns(PacketReader in) {
    constexpr std::size_t most = 50;
    const int count = in.u16();
    // Skips the flag and the byte after it; entries are matched by name, so neither is needed.
    in.skip(2);
    for (PacketReader entry : in.entries(count, 20)) {
        SiegeGuild guild;
        guild.name = entry.name();
        guild.present = entry.u16();
        guild.members = entry.u16();
        guild.level = entry.u32();
        // A known guild is replaced in its place, even when the list is full. The limit and the
        // test for an empty name apply to new entries only.
        const auto known = std::ranges::find(m_guilds, guild.name, &SiegeGuild::name);
        if (known != m_guilds.end())
            *known = std::move(guild);
        else if (m_guilds.size() < most && !guild.name.empty())
            m_guilds.push_back(std::move(guild));
    }
    // Further parts of the list need no new window, because an open one takes its count from
    // guilds() whenever it draws.
    if (m_game.world.choice.Arrives() && !m_game.ui.windows.IsShown(BangpaSiegeView::Id))
        m_game.ui.windows.ShowWindow(1, BangpaSiegeView::Id);
}

// Players who have lost the castle can't use its weapon any more.
void Siege::RecvBoard(PacketReader in) {
    const auto here = m_war.field();
    // Looks the owner up anew at each call, so it can be compared before and after ReadBoard. Away
    // from a castle's field both results are 0 and nothing is closed.
    const auto owner = [&] { return here ? At(m_war.castles, *here).owner() : 0; };
    const int before = owner();
    m_war.ReadBoard(in, m_game.world.now());
    if (owner() != before) m_game.ui.windows.ShowWindow(0, CannonShotUI::Id);
}

void Siege::RecvClear(PacketReader in) {
    const bool all = in.u8() == 1;
    m_war.Clear(all);
    m_game.ui.windows.ShowWindow(0, CannonShotUI::Id);
    if (all && m_war.runs) EndWar();
}

void Siege::RecvUiClear(PacketReader in) {
    const int number = in.u8();
    if (number < 1 || number > Castles::Count) return;
    auto& castle = At(m_war.castles, number - 1);
    // All four bytes are read before any is used, because each one's position depends on those
    // before it.
    const bool scores = in.u8() != 0, gates = in.u8() != 0, totems = in.u8() != 0, board = in.u8() != 0;
    if (scores) castle.damage = castle.ranking = {};
    if (gates) m_gates.ShutAll(number - 1);
    if (totems) castle.board.totems = {};
    // The comma keeps both assignments under the condition.
    if (board) castle.board.owner = 0, castle.board.name.clear();
}
