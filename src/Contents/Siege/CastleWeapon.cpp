/*
 * Leads the hero through the use of a siege weapon: request, offer, agreement, shot and release.
 * RecvUseNpc turns the server's offer into a question, a yes opens the aiming window, and Shoot
 * sends the chosen cell. Hold then blocks the world until the server reports the end, the wait
 * runs out or the hero leaves. m_weapon carries the id from the request to the shot, so the
 * request has to come first.
 */
#include "Siege/CastleWeapon.h"

#include "Interface/Dialogs/AgreeDialog.h"
#include "Play/Chat/Chat.h"
#include "Siege/CastleObjects.h"

namespace {

constexpr TextId ChooseTarget{468, 3}, UseCannon{227, 3};

// Counting on makes Offer 187, Fire 188 and ShotBegins 224.
enum Packet { Ask = 186, Offer, Fire, ShotEnds = 223, ShotBegins };

} // namespace

CastleWeapon::CastleWeapon(const GameTools& game, const War& war)
    : m_game{game}, m_war{war}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {75, Offer, &CastleWeapon::RecvUseNpc},
        {75, {ShotEnds, ShotBegins}, &CastleWeapon::RecvUseCatapult},
    });
    m_hooks = {
        ProvideDialog(game.ui, {WindowId::SiegeSupportAgree, MessageFrame, {.middle = 115}}),
        game.services.Provide(NpcService::SiegeObject, [this](const NpcCall& call) { Serve(call); }),
        game.world.OnDeath.Add([&game] { game.ui.windows.ShowWindow(0, WindowId::SiegeSupportAgree); }),
    };
    m_places.Attach({
        {ZonePlace::Effects, &CastleWeapon::Leave},
        {MovePlace::Siege,
         [](CastleWeapon& weapon) {
             // Frees the hero when the server's word about the shot stays out for longer than
             // m_shot allows.
             if (weapon.m_shot.IsMissing(weapon.m_game.world.now())) weapon.Hold(false);
         }},
    });
}

void CastleWeapon::Hold(bool held) {
    m_held = held ? m_game.ui.held.World() : nullptr;
    // Both waits are dropped whether the hero is held or freed, so Shoot and RecvUseCatapult have
    // to set theirs after calling Hold, not before.
    m_early = {};
    m_shot.Forget();
}

void CastleWeapon::Leave() {
    Hold(false);
    m_game.ui.windows.ShowWindow(0, WindowId::SiegeSupportAgree);
    m_game.ui.windows.ShowWindow(0, WindowId::CannonShotUI);
}

void CastleWeapon::BeginWar() {
    if (!m_early.IsOver(m_game.world.now())) Hold(true);
}

// The server knows a weapon by its place, and a person who operates one by his number.
void CastleWeapon::Serve(const NpcCall& call) {
    auto& windows = m_game.ui.windows;
    if (windows.IsShown(WindowId::GuildInfo)) return;
    windows.Close(ClosedByGuild);
    SendCharBangpaSub186(call.picture == CastleObjects::WeaponPicture ? call.type : call.npc);
}

void CastleWeapon::SendCharBangpaSub186(std::uint32_t weapon) {
    m_weapon = weapon;
    // Pairs with Arrives in RecvUseNpc, which ignores an offer that no request waits for.
    m_game.world.choice.Await();
    m_game.net.game().Send(PacketWriter{75, Ask}.u32(weapon));
}

void CastleWeapon::RecvUseNpc(PacketReader in) {
    constexpr int guilds = 227, lastSide = 2;
    auto& windows = m_game.ui.windows;
    // Arrives stands first, so it is called even when the question is already open.
    if (!m_game.world.choice.Arrives() || windows.IsShown(WindowId::SiegeSupportAgree)) return;
    windows.close_all_windows();
    const int side = in.u8();
    const auto& texts = m_game.ui.texts;
    std::vector<std::string> question;
    // Any other side leaves the question without lines, but it is still asked.
    if (side >= 1 && side <= lastSide)
        question = {texts.GetGameText(guilds, side) + " " + texts.GetGameText(UseCannon)};
    windows.Ask(WindowId::SiegeSupportAgree, {.lines = std::move(question), .yes = [&windows] {
                                                  windows.ShowWindow(1, WindowId::CannonShotUI);
                                                  windows.ShowWindow(0, WindowId::Inventory);
                                              }});
}

void CastleWeapon::SayNoTarget() {
    m_game.chat.lines.Add(m_game.ui.texts.GetGameText(ChooseTarget), LineKind::System);
}

void CastleWeapon::Shoot(Cell at) {
    m_game.world.log.Print("SEND::P_CHAR_BANGPA_SIEGE_USE_NPC_CONFIRM S:%d X:%d Y:%d", m_weapon, at.x, at.y);
    m_game.net.game().Send(PacketWriter{75, Fire}.u32(m_weapon).u16(at.x).u16(at.y));
    Hold(true);
    m_shot.Ask(m_game.world.now());
}

// The server can speak about the weapon before it speaks about the war.
void CastleWeapon::RecvUseCatapult(PacketReader in) {
    constexpr int moment = 5;
    m_war.Log(in);
    const bool begins = in.sub() == ShotBegins;
    // If the war doesn't run yet, the hero is freed here. The deadline set next lets BeginWar hold
    // him after all when the war starts in time.
    Hold(begins && m_war.runs);
    m_early = Deadline::In(begins ? moment : 0, m_game.world.now());
}
