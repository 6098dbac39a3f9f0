/*
 * Registers chat commands that let a developer play the server's part. Some open a window
 * directly; the others build a packet and hand it to the dispatcher of the game connection, which
 * treats it like one that has arrived. A command with too few words shows a line about its usage
 * instead.
 */
#include "Guild/GuildCommands.h"

#include "Guild/GuildRecords.h"

#include <cstdlib>

namespace {

// Text that doesn't start with a number gives 0. A negative number wraps, so -1 becomes
// 4294967295, which OpenMarket then ignores as out of range.
std::uint32_t NumberOf(const std::string& text) {
    return static_cast<std::uint32_t>(std::atoi(text.c_str()));
}

} // namespace

GuildCommands::GuildCommands(const GameTools& game) : m_game{game} {
    using enum ForWhom;
    // The actions capture this, so the object must stay at its address as long as the commands can
    // be called.
    m_commands = game.chat.commands.Add({
        {"gmarket", [this](const Words& typed) { OpenMarket(typed); }, Developers},
        {"gc", [this](const Words& typed) { TellDeed(typed, ChroniclePacket::OfGuild); }, Developers},
        {"gd", [this](const Words& typed) { TellDeed(typed, ChroniclePacket::OfMembers); }, Developers},
        {"gend",
         [this](const Words&) {
             Hear({75, ChroniclePacket::End});
         },
         Developers},
        {"gsummon",
         [this](const Words&) { m_game.ui.windows.ShowWindow(1, WindowId::GuildMainSummonMemberListUI); },
         Developers},
        {"testally", [this](const Words& typed) { AskForAlliance(typed); }, Developers},
    });
}

void GuildCommands::Hear(const PacketWriter& packet) {
    auto& server = m_game.net.game();
    server.dispatch().Dispatch(stPacket{packet.packet()}, server);
}

void GuildCommands::OpenMarket(const Words& typed) {
    if (typed.size() < 2) return Say("/gmarket [0:License 1:Item]");
    constexpr int windows[] = {WindowId::GuildLicenseMarketInfomationUI, WindowId::GuildMarketInfomationUI};
    if (const auto which = NumberOf(typed[1]); which < std::size(windows))
        m_game.ui.windows.ShowWindow(1, windows[which]);
}

void GuildCommands::TellDeed(const Words& typed, int sub) {
    // typed[0] is the command itself, so four arguments make five words.
    if (typed.size() < 5)
        return Say(sub == ChroniclePacket::OfGuild ? "/gc [type][name][value][time]"
                                                   : "/gd [type][name][value][time]");
    Hear(PacketWriter{75, sub}
             .u32(NumberOf(typed[1]))
             .name(typed[2])
             .u32(NumberOf(typed[3]))
             .u32(NumberOf(typed[4])));
}

void GuildCommands::AskForAlliance(const Words& typed) {
    constexpr std::uint32_t nobody = 1000;
    if (typed.size() < 2) return Say("/testally [Alliance Name]");
    Hear(PacketWriter{75, 180}.u32(nobody).text(typed[1], 13));
}
