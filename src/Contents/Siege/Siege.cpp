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

constexpr TextId ChooseTarget{468, 3}, BattleForCastle{469, 0}, UseCannon{227, 3};

enum Answer { Accept = 101, Refuse = 102 };

} // namespace

Siege::Siege(const GameTools& game, Minimap& minimap, Talk& talk, FightItems& items)
    : m_game{game}, m_minimap{minimap}, m_war{game.world}, m_signs{game, m_war, minimap},
      m_fights{game, m_war, minimap}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    const auto nothing = [](Siege&) {}; // for packets that aren't shown
    const auto logged = [](auto handler) {
        return [handler](Siege& siege, PacketReader in) {
            siege.m_war.Log(in);
            std::invoke(handler, siege, in);
        };
    };
    // The server can speak about the weapon before it speaks about the war.
    const auto hold = [](bool held) {
        return [held](Siege& siege, PacketReader) {
            constexpr int moment = 5;
            siege.HoldWorld(held && siege.m_war.runs);
            siege.m_usesWeapon = Deadline::In(held ? moment : 0, siege.m_game.world.now());
        };
    };
    m_packets.Attach({
        {75, 100, &Siege::RecvFightingAsk},
        {75, 113, logged(&Siege::RecvFightingTime)},
        {75, {103, 115, 118, 161, 176, 194, 211, 212, 213, 214}, nothing},
        {75, 119, logged([](Siege& siege, PacketReader) { siege.EndWar(); })},
        {75, 183, logged(&Siege::RecvDestStatus)},
        {75, 187, &Siege::RecvUseNpc},
        {75, 191, &Siege::RecvDevStatus},
        {75, 193, &Siege::RecvDevUp},
        {75, 195, logged([](Siege& siege, PacketReader in) { siege.m_war.ReadApplicants(in); })},
        {75, 196, logged([](Siege& siege, PacketReader in) { siege.m_war.ReadDamage(in); })},
        {75, 199, logged(&Siege::RecvStatusAns)},
        {75, 210, &Siege::RecvCastleView},
        {75, {220, 226, 227}, logged([](Siege& siege, PacketReader in) { siege.m_war.ReadFight(in); })},
        {75, 222, logged([](Siege& siege, PacketReader in) { siege.m_owner = CastleOwner::Read(in); })},
        {75, 223, logged(hold(false))},
        {75, 224, logged(hold(true))},
        {75, 225,
         logged([](Siege& siege, PacketReader in) { siege.ShowTotem(std::min<int>(in.u16(), 100)); })},
        {75, 228,
         logged([](Siege& siege, PacketReader in) { siege.m_war.ReadBattle(in, siege.m_game.world.now()); })},
        {75, 229, logged(&Siege::RecvBoard)},
        {75, 230, logged(&Siege::RecvClear)},
        {75, 231, logged([](Siege& siege, PacketReader in) { siege.m_war.ReadAlliance(in); })},
        {75, 233, "P_CHAR_BANGPA", "P_CHAR_BANGPA_SIEGE_SCAN_ZONE_RES", 0, &Siege::RecvScan},
        {75, 234, logged([](Siege& siege, PacketReader in) { siege.m_war.ReadRanking(in); })},
        {75, 235, logged(&Siege::RecvUiClear)},
    });
    m_places.Attach({
        {KeyPlace::SiegeDisplay, &Siege::SwitchRows},
        {ZonePlace::Effects, &Siege::LeaveWeapon},
        {MovePlace::Siege,
         [](Siege& siege) {
             if (siege.m_shot.IsMissing(siege.m_game.world.now())) siege.HoldWorld(false);
         }},
        {ResetPlace::Siege, &Siege::Clear},
    });
    auto& windows = game.ui.windows;
    m_challenge =
        game.invitations.Add({.box = WindowId::GuildFrontWin, .whileSelling = true, .endsTalks = false});
    m_hooks = {
        ProvideDialog(game.ui, {WindowId::SiegeSupportAgree, MessageFrame, {.middle = 115}}),
        talk.isSilent.Add([this](const char_type& npc) {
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
        game.services.Provide(NpcService::SiegeObject, [this](const NpcCall& call) { UseWeapon(call); }),
    };
}

FightKit Siege::KitHere() const {
    if (!m_war.runs || !m_war.field()) return {};
    const auto side = m_war.HeroHere().side;
    return side == Standing::Defends   ? FightKits::Defenders
           : side == Standing::Attacks ? FightKits::Attackers
                                       : FightKit{};
}

void Siege::Clear() {
    HoldWorld(false);
    EndWar();
    static_cast<SiegeState&>(m_war) = {};
    m_entry = {};
    m_owner = {};
    m_growth = {};
    m_guilds.clear();
}

void Siege::WriteTo(OpenLog war, OpenLog points) {
    m_war.openLog = std::move(war);
    m_openPoints = std::move(points);
}

void Siege::MissName(std::uint16_t guild) {
    if (!m_openPoints || !m_nameless.insert(guild).second) return;
    XLog& log = m_openPoints();
    for (std::size_t castle = 0; castle < m_war.castles.size(); ++castle)
        for (int index = 0; const auto& [known, name] : m_war.castles[castle].applicants)
            log.Print("Castle %d index %d name %s Guild ID %d", castle, index++, GameText{name}, known);
    log.Print("Not Find ID %d", guild);
}

// While using a weapon, the hero can't move.
void Siege::HoldWorld(bool held) {
    m_held = held ? m_game.ui.held.World() : nullptr;
    m_usesWeapon = {};
    m_shot.Forget();
}

void Siege::LeaveWeapon() {
    HoldWorld(false);
    m_game.ui.windows.ShowWindow(0, WindowId::SiegeSupportAgree);
    m_game.ui.windows.ShowWindow(0, CannonShotUI::Id);
}

// What the player can do.

void Siege::ServeSteward(const NpcCall& call) {
    enum { Owners, Guilds, Growth };
    auto& windows = m_game.ui.windows;
    if (call.choice == Owners) return windows.Toggle(BangpaSiegeListView::Id);
    if (windows.IsShown(WindowId::GuildInfo)) return;
    for (const int id : {WindowId::Shop, WindowId::Fabrication}) windows.ShowWindow(0, id);
    if (call.choice == Guilds) {
        m_guilds.clear();
        m_game.net.game().Send({75, 198});
    } else if (call.choice == Growth) {
        m_game.net.game().Send({75, 190});
    }
}

void Siege::UseWeapon(const NpcCall& call) {
    auto& windows = m_game.ui.windows;
    if (windows.IsShown(WindowId::GuildInfo)) return;
    for (const int id : {WindowId::Shop, WindowId::Fabrication}) windows.ShowWindow(0, id);
    m_fights.SendCharBangpaSub186(call.picture == CastleFights::Weapon ? call.type : call.npc);
}

void Siege::Apply(const std::array<bool, Castles::Count>& castles, bool comes) {
    constexpr int apply = 184, cancel = 185;
    m_game.world.log.Print(comes ? "SEND::P_CHAR_BANGPA_SIEGE_APPLY %d%d%d"
                                 : "SEND::P_CHAR_BANGPA_SIEGE_CANCEL %d%d%d",
                           castles[0], castles[1], castles[2]);
    PacketWriter packet{75, comes ? apply : cancel};
    for (const bool castle : castles) packet.u8(castle);
    m_game.net.game().Send(packet);
}

void Siege::AskAboutOwner(int castle) {
    m_owner = {};
    m_game.net.game().Send(PacketWriter{75, 221}.u8(castle + 1));
}

void Siege::Develop(int work) { m_game.net.game().Send(PacketWriter{75, 192}.u8(work + 1)); }

void Siege::Shoot(Cell at) {
    m_game.world.log.Print("SEND::P_CHAR_BANGPA_SIEGE_USE_NPC_CONFIRM S:%d X:%d Y:%d", m_war.weapon, at.x,
                           at.y);
    m_game.net.game().Send(PacketWriter{75, 188}.u32(m_war.weapon).u16(at.x).u16(at.y));
    HoldWorld(true); // until the shot is over
    m_shot.Ask(m_game.world.now());
}

void Siege::SayNoTarget() { m_game.world.Tell(ChooseTarget); }

// Shows more of the scoreboard, if it has entries for the hero's alliance.
bool Siege::SwitchRows(const KeyEvent& key) {
    if (!key.pressed || key.key != Key::Backquote || !m_game.input.key_ctrl) return false;
    const auto standings = m_war.StandingOf(m_war.guild());
    for (std::size_t castle = 0; castle < standings.size(); ++castle) {
        const auto& score = m_war.ranked ? m_war.castles[castle].ranking : m_war.castles[castle].damage;
        if (standings[castle].side != Standing::Apart && score.rows[0].points != 0) {
            m_war.allRows = !m_war.allRows;
            return true;
        }
    }
    return false;
}

// Packets of the server.

void Siege::RecvFightingAsk(PacketReader in) {
    const auto answer = [this](bool yes) {
        m_challenged = false;
        const int command = yes ? Accept : Refuse;
        m_game.net.game().Send({75, command});
        m_game.net.log().Print("[::SEND::] [ P_CHAR_BANGPA - subcmd %d]", command);
    };
    if (m_war.runs) return answer(false);
    const auto name = in.text(127);
    m_challenged =
        m_game.invitations.Receive(m_challenge, {name, m_game.ui.texts.GetGameText(BattleForCastle)}, answer);
}

// A war begins, or continues.
void Siege::RecvFightingTime(PacketReader in) {
    const int passed = in.u16(), total = in.u16();
    if (total < 2) return;
    m_war.ends = Deadline::In(passed == 0 ? 0 : total, m_game.world.now());
    if (!std::exchange(m_war.runs, true)) {
        m_game.ui.windows.ShowWindow(1, WarfarePointUI::Id);
        if (!m_usesWeapon.IsOver(m_game.world.now())) HoldWorld(true);
    }
    // The challenge is cancelled during a war.
    if (m_challenged) m_game.ui.windows.ShowWindow(0, WindowId::GuildFrontWin);
}

// When the gauge shows a boss, it stays as it is.
void Siege::ShowTotem(int left) {
    Ui& ui = m_game.ui;
    const auto shown = ui.windows.GetWindow(CHPBar::Id);
    if (shown && shown != m_totem.lock()) return;
    if (left == 0) return CHPBar::Close(ui); // the totem has been destroyed
    CHPBar::ShowRatio(ui, static_cast<float>(left) / 100);
    m_totem = ui.windows.GetWindow(CHPBar::Id);
}

void Siege::EndWar() {
    if (!std::exchange(m_war.runs, false)) return;
    m_war.allRows = false;
    for (auto& castle : m_war.castles) {
        castle.fight = {};
        castle.applicants.clear();
        castle.damage = castle.ranking = {};
    }
    m_war.leaders.clear();
    LeaveWeapon();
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
    if (castle != shown || !m_game.world.characters.find_char_index(m_game.controller.plan().target.id))
        return;
    m_oldCastle = std::move(read);
    m_game.ui.windows.ShowWindow(asCastle, WindowId::GuildInfo);
}

void Siege::RecvDestStatus(PacketReader in) {
    auto entry = SiegeEntry::Read(in);
    if (entry.entered == SiegeEntry::Refused || m_game.ui.windows.IsShown(BangpaSiege::Id)) return;
    m_entry = std::move(entry);
    m_game.ui.windows.ShowWindow(1, BangpaSiege::Id);
}

void Siege::RecvUseNpc(PacketReader in) {
    if (m_game.ui.windows.IsShown(WindowId::SiegeSupportAgree)) return;
    m_game.ui.windows.close_all_windows();
    const int side = in.u8(); // 1 or 2
    const auto& texts = m_game.ui.texts;
    m_game.ui.windows.Ask(
        WindowId::SiegeSupportAgree,
        {.lines = {texts.GetGameText(227, side) + " " + texts.GetGameText(UseCannon)}, .yes = [this] {
             m_game.ui.windows.ShowWindow(1, CannonShotUI::Id);
             m_game.ui.windows.ShowWindow(0, WindowId::Inventory);
         }});
}

void Siege::RecvDevStatus(PacketReader in) {
    if (m_game.ui.windows.IsShown(BangpaCastleDev::Id)) return;
    m_growth = CastleGrowth::Read(in);
    m_game.ui.windows.ShowWindow(1, BangpaCastleDev::Id);
}

void Siege::RecvDevUp(PacketReader in) {
    const std::size_t number = in.u8();
    if (number < 1 || number > m_growth.works.size()) return;
    auto& work = m_growth.works[number - 1];
    work.degree = in.u8();
    work.points = in.u32();
    work.required = in.u32();
}

void Siege::RecvStatusAns(PacketReader in) {
    constexpr std::size_t most = 50;
    const int count = in.u16();
    in.skip(2);
    for (PacketReader entry : in.entries(count, 20)) {
        SiegeGuild guild;
        guild.name = entry.name();
        guild.present = entry.u16();
        guild.members = entry.u16();
        guild.level = entry.u32();
        if (m_guilds.size() < most && !guild.name.empty()) m_guilds.push_back(std::move(guild));
    }
    if (!m_game.ui.windows.IsShown(BangpaSiegeView::Id)) m_game.ui.windows.ShowWindow(1, BangpaSiegeView::Id);
}

// Players who have lost the castle can't use its weapon any more.
void Siege::RecvBoard(PacketReader in) {
    const auto here = m_war.field();
    const auto owner = [&] { return here ? m_war.castles[static_cast<std::size_t>(*here)].board.owner : 0; };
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
    auto& castle = m_war.castles[static_cast<std::size_t>(number - 1)];
    const bool scores = in.u8() != 0, gates = in.u8() != 0, totems = in.u8() != 0, board = in.u8() != 0;
    if (scores) castle.damage = castle.ranking = {};
    if (gates) m_fights.ShutGates(number - 1);
    if (totems) castle.board.totems = {};
    if (board) castle.board.owner = 0, castle.board.name.clear();
}

void Siege::RecvScan(PacketReader in) {
    constexpr int most = 255;
    const auto count = in.u32();
    if (count > most)
        m_game.world.log.Print("RECV::P_CHAR_BANGPA_SIEGE_SCAN_ZONE_RES Data Overflow %d/%d", in.length(),
                               1024);
    std::vector<Cell> places;
    for (PacketReader entry : in.entries(static_cast<int>(std::min<std::uint32_t>(count, most)), 4)) {
        const int x = entry.u16();
        places.push_back({x, entry.u16()});
    }
    m_signs.ShowScan(std::move(places));
}
