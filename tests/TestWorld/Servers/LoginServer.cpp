#include "TestWorld/Servers/LoginServer.h"

#include "Support/TextCode.h"

#include <algorithm>

namespace {

enum Answer { Ok = 201, Full = 202, Error = 203 };

// The state of a server in the list.
enum Look : std::uint8_t {
    Plain = 0x10,
    Closed = 0x20,
    Lively = 0x50,
    New = 0x60,
    Recommended = 0x80,
    Hidden = 255
};

// All of them are on this computer, but only one is real.
struct GameServer {
    std::uint8_t address; // 127.0.0.x; only 1 accepts connections
    Look look;
    Answer answer;
};
// clang-format off
constexpr GameServer GameServers[] = {
    { 1, Recommended, Ok},
    { 2, Lively,      Full},
    { 3, Plain,       Error},
    { 4, Closed,      Error},
    { 5, New,         Ok}, // can't be reached
    { 6, Plain,       Full},
    { 7, Closed,      Error},
    { 8, Lively,      Full},
    { 9, Plain,       Full},
    {10, Plain,       Error},
    {11, Closed,      Error},
    { 1, New,         Ok},
    {13, Hidden,      Error},
};
// clang-format on

// One paragraph in each line.
constexpr std::string_view Notice[] = {
    "欢迎来到青溪村！",
    "",
    "$8【公告】$0",
    "村东的桥已经修好，过桥就是通往黑风林的路。",
    "近来山贼常在林中出没，新来的侠士请结伴而行。",
    "",
    "$8【村规】$0",
    "一、集市上可以摆摊，请不要堵住水井。",
    "二、村里不许动武，练功请到西边的木桩。",
    "三、入夜以后请不要靠近狼谷。",
    "",
    "$8【活动】$0",
    "铁匠收购铁矿石，药师收购灵芝。",
    "打败山贼头目的侠士可以向村长领赏。",
    "",
    "祝各位玩得愉快！",
};

PacketWriter Refusal(int reason) { return {236, reason}; }

// After these refusals the client shows a message and expects nothing more.
bool HangsUpAfter(int refusal) { return refusal == 4 || refusal == 10 || refusal == 16 || refusal == 17; }

} // namespace

LoginServer::LoginServer(ServerLoop& loop, std::uint16_t port, Accounts& accounts,
                         const std::string& clientVersion)
    : m_accounts{accounts}, m_server{loop, NetType::Login, port} {
    m_server.onConnect = [clientVersion](Caller& caller) {
        constexpr CryptKey Key{0x3A, 0x51, 0x07, 0xC4};
        caller.Send(PacketWriter{220, 0}.text(clientVersion, 10).u8(Key[0]).u8(Key[1]).u8(Key[2]).u8(Key[3]));
        caller.SetKey(Key);
    };
    m_server.On(221, 0, [](Caller&, PacketReader) {}); // every version is accepted
    m_server.On(232, 0, [this](Caller& caller, PacketReader in) { LogIn(caller, in); });
    m_server.On(89, 0, &LoginServer::Choose);
}

void LoginServer::LogIn(Caller& caller, PacketReader in) {
    const auto name = in.text(20);
    const auto password = in.text(20);
    auto* account = m_accounts.Find(name, password);
    if (!account) return caller.Send(Refusal(0));
    const int refusal = account->playing ? 2 : account->refusal;
    if (refusal != Welcome) {
        caller.Send(Refusal(refusal));
        if (HangsUpAfter(refusal)) caller.HangUp();
        return;
    }
    const auto ticket = m_accounts.Issue(*account);
    caller.Send(PacketWriter{231, 0}
                    .u32(ticket.serial)
                    .u32(ticket.second)
                    .u8(ticket.third)
                    .u32(ticket.fourth)
                    .u32(0)
                    .u8(ticket.fifth));
    caller.known = true;
    ReadNotice(caller);
    ListServers(caller);
}

// The notice is sent in pieces that can end in the middle of a character.
void LoginServer::ReadNotice(Caller& caller) {
    constexpr std::size_t Piece = 25;
    for (auto line : Notice) {
        const auto text = FromUtf8(line.empty() ? " " : line);
        std::string_view left = text;
        const auto say = [&](int sub) {
            const auto piece = left.substr(0, Piece);
            caller.Send(PacketWriter{34, sub}.bytes(std::as_bytes(std::span{piece})));
            left.remove_prefix(piece.size());
        };
        while (left.size() > Piece) say(1);
        say(2);
    }
    caller.Send({34, 3});
}

void LoginServer::ListServers(Caller& caller) {
    PacketWriter list{88, 0};
    list.u8(std::size(GameServers));
    for (const auto& server : GameServers) list.u8(127).u8(0).u8(0).u8(server.address).u8(server.look);
    caller.Send(list);
}

void LoginServer::Choose(Caller& caller, PacketReader in) {
    const auto address = in.skip(3).u8();
    const auto* chosen = std::ranges::find(GameServers, address, &GameServer::address);
    const bool offered = caller.known && chosen != std::end(GameServers) && chosen->look != Closed;
    caller.Send({201, offered ? chosen->answer : Error});
}
