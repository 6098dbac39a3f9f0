/*
 * Puts the server's own characters into the world and lets other code address them and connected
 * players in the same way. Each local is made from a regular, gets an id and enters near its home.
 * A packet for a character goes either to the player's connection or to Hear, which runs the habit
 * registered for the packet's key. In the other direction, Ask has a player's command carried out
 * by a local. All this state belongs to the one Locals object of a game, which LocalsOf returns.
 */
#include "TestWorld/Servers/Locals.h"

#include "Support/TextCode.h"
#include "TestWorld/Subject.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// clang-format off
constexpr Regular Regulars[] = {
    {"小梅", {17, 32}, 1, 3, "你好呀，%s！", "嘘，小声点。", "青溪之花", 5, "药师"},
    {"阿龙", {18, 34}, 0, 2, "哈哈，说得好！", "明天一起去森林吧。", "屠狼英雄", 14, ""},
    {"老钱", {20, 46}, 0, 3, "看看我的货吧。", "给你打个八折。", "", 0, "富甲一方",
     "灵药便宜卖，只剩三瓶了，快来看一看"},
};
// clang-format on

template <typename Value, typename Projection>
Character* Find(Game& game, const Value& value, Projection projection) {
    for (const auto* player : game.players())
        if (std::invoke(projection, player->character) == value) return player->character;
    return LocalsOf(game).Find(value);
}

} // namespace

Local::Local(const Regular& who) : life{who} {
    name = FromUtf8(who.name);
    gender = static_cast<std::uint8_t>(who.gender);
    kind = static_cast<std::uint8_t>(who.kind);
    level = 20;
}

Locals::Locals(Game& game) : m_game{game} {
    // Static, because each Local keeps a reference to its regular in life.
    static const auto all = WithSubjects(Regulars, &Subject::players);
    for (const auto& regular : all) {
        // A deque leaves its elements in place when it grows, so references to earlier locals stay
        // valid.
        auto& local = m_all.emplace_back(regular);
        local.id = game.accounts.NextId();
        local.place = game.RoomNear({regular.zone, regular.home});
        game.Enter(local);
    }
}

Local* Locals::Find(std::string_view name) {
    const auto found = std::ranges::find(m_all, name, &Local::name);
    return found == m_all.end() ? nullptr : &*found;
}

Local* Locals::Find(std::uint32_t id) {
    const auto found = std::ranges::find(m_all, id, &Local::id);
    return found == m_all.end() ? nullptr : &*found;
}

void Locals::Hear(Local& local, const PacketWriter& packet) {
    const auto habit = m_habits.find(packet.key());
    if (habit == m_habits.end()) return;
    // The packet is kept in the lambda, since the caller's writer can be gone when the habit runs.
    // The habit is held by reference, which a std::map keeps valid when others are added.
    m_game.loop.After(1500ms, [&local, &does = habit->second, heard = stPacket{packet.packet()}] {
        does(local, PacketReader{heard});
    });
}

bool Locals::Ask(Player& player, std::string_view word) {
    const auto favour = m_favours.find(word);
    if (favour == m_favours.end()) return false;
    const auto distance = [&](const Local& local) { return local.place.DistanceTo(player.character->place); };
    // The nearest local does the favour, the first of them if several are equally near. There must
    // be at least one local.
    favour->second(*std::ranges::min_element(m_all, {}, distance), player);
    return true;
}

std::string Locals::Wishes() const {
    std::string words;
    for (const auto& favour : m_favours) words += favour.first + " ";
    return words;
}

Locals& LocalsOf(Game& game) { return game.Its<Locals>(game); }

Character* FindPerson(Game& game, std::uint32_t id) { return Find(game, id, &Character::id); }
Character* FindPerson(Game& game, std::string_view name) { return Find(game, name, &Character::name); }

Player* PlayerOf(const Game& game, const Character& hero) {
    const auto players = game.players();
    const auto found = std::ranges::find(players, &hero, &Player::character);
    return found == players.end() ? nullptr : *found;
}

// A character who is neither connected nor a local gets nothing, and the packet is dropped.
void SendTo(Game& game, Character& to, const PacketWriter& packet) {
    if (auto* player = PlayerOf(game, to))
        player->Send(packet);
    else if (auto* local = dynamic_cast<Local*>(&to))
        LocalsOf(game).Hear(*local, packet);
}
