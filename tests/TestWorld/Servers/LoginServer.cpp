/*
 * Runs the login from the first greeting to the choice of a game server. A new connection gets the
 * client version and a key; then LogIn checks the name and password and answers with a refusal, or
 * with a ticket followed by the notice and the list of servers. Choose replies with the answer
 * that the table holds for the chosen server. The only state of a connection is its known flag,
 * which LogIn sets and Choose requires. The accounts are held by reference and must outlive the
 * server.
 */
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
    "$8【怎样玩】$0",
    "单击地面走路，单击人说话，单击野兽攻击，单击地上的东西捡起来。",
    "Tab 地图　F9 到 F12 人物、物品、武功、系统　F2 到 F4 武功",
    "Ctrl+Shift 玩家的名字　Alt+Enter 全屏　右键单击别的玩家：交易、组队",
    "",
    "$8【试一试】$0",
    "一、大厅前的村长收山贼头目的令牌，有赏钱。",
    "二、水井西边的铁匠卖好剑。",
    "三、村子西南的比武场有泥怪，也有不还手的木人。",
    "四、在集市上输入 /market on，就能摆摊。",
    "五、出南门是广场、作坊和集会，过东桥是黑风林。",
    "",
    "世界重新开始的时候，英雄也重新开始。",
};

PacketWriter Refusal(int reason) { return {236, reason}; }

// After these refusals the client shows a message and expects nothing more.
bool HangsUpAfter(int refusal) { return refusal == 4 || refusal == 10 || refusal == 16 || refusal == 17; }

} // namespace

LoginServer::LoginServer(ServerLoop& loop, std::uint16_t port, Accounts& accounts,
                         const std::string& clientVersion)
    : m_accounts{accounts}, m_server{loop, NetType::Login, port} {
    m_server.onConnect = [clientVersion](Caller& caller) {
        constexpr CryptKey key{0x3A, 0x51, 0x07, 0xC4};
        // The key is set after this packet, because the client learns it from here.
        caller.Send(PacketWriter{220, 0}.text(clientVersion, 10).u8(key[0]).u8(key[1]).u8(key[2]).u8(key[3]));
        caller.SetKey(key);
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
    // A hero who is already playing gives refusal 2, whatever refusal the account itself has.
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
    constexpr std::size_t pieceLength = 25;
    for (auto line : Notice) {
        // An empty paragraph becomes one space, so that its packet has some text.
        const auto text = FromUtf8(line.empty() ? " " : line);
        std::string_view left = text;
        // Sub 1 means that the paragraph goes on, and sub 2 ends it. A line of 60 bytes is sent as
        // 25 and 25 with sub 1 and 10 with sub 2; one of exactly 25 bytes needs just the packet
        // with sub 2.
        const auto say = [&](int sub) {
            const auto piece = left.substr(0, pieceLength);
            caller.Send(PacketWriter{34, sub}.bytes(std::as_bytes(std::span{piece})));
            left.remove_prefix(piece.size());
        };
        while (left.size() > pieceLength) say(1);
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
    // Only the last byte of the address is compared, after skipping three. Address 1 is in the
    // table twice, and the first entry is found.
    const auto* chosen = std::ranges::find(GameServers, address, &GameServer::address);
    // When this is false, chosen may be the end of the table, so its answer must not be read.
    // Address 2 gives Full, while 4 is closed and 12 isn't listed, so both give Error.
    const bool offered = caller.known && chosen != std::end(GameServers) && chosen->look != Closed;
    caller.Send({201, offered ? chosen->answer : Error});
}
