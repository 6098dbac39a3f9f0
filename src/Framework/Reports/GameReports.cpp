/*
 * Connects the reporting code with the running game. The constructor gives Reports callbacks that
 * read the login, the draw list, the characters and the network, and it registers the chat
 * commands and two hooks that note the memory use and the zone. The callbacks run when a report is
 * made, so the texts show the state at that moment. Answers travel back through Tell and Say to a
 * notice line in the game.
 */
#include "Framework/Reports/GameReports.h"

#include "Framework/Reports/SystemTexts.h"
#include "Platform/FileSystem.h"

#include <charconv>

namespace {

std::string Dotted(std::uint32_t address) {
    return Sprintf("%d.%d.%d.%d", address & 0xFF, address >> 8 & 0xFF, address >> 16 & 0xFF, address >> 24);
}

} // namespace

GameReports::GameReports(const GameReportServices& services) : GameReportServices{services} {
    m_packets.Attach({{1, 1, &GameReports::RecvFTPOnOff}});
    // The callbacks capture this object, so the destructor has to replace them with the defaults
    // before it is gone. The list of state texts replaces the default list too, which is why
    // LockReport is named again. Their order here is their order in the game log.
    reports.Know({.facts =
                      [this] {
                          // A negative server number means that none is chosen. It becomes 0, so
                          // that report names get "S00" and no minus sign.
                          return ReportFacts{.server = ServerAddress(),
                                             .serverIndex = std::max(login.server, 0),
                                             .character = login.hero().id,
                                             .account = login.accountSerial};
                      },
                  .state = {[this] { return DrawListText(); }, [this] { return CharacterListText(); },
                            [this] { return DataBoxReport(); }, LockReport,
                            [this] { return chat.net.LastPacketText(); }},
                  .packetRate = [this] { return chat.net.counters().PacketRateText(); }});

    constexpr auto developers = ForWhom::Developers;
    // Two commands share this. The first word is the command itself, so the answer repeats the one
    // that was typed.
    const auto sendLog = [this](const Words& typed) { Tell(reports.Send("SendLog"), typed[0]); };
    m_hooks = {
        chat.commands.Add({
            {"sendlog", sendLog},
            {"logsend", sendLog},
            {"sendlastmove",
             [this](const Words& typed) {
                 Tell(reports.SendFile(reports.MoveDataName(), ".LastMoveData.txt", m_moves.Text()),
                      typed[0]);
             },
             developers},
            {"dump",
             [this](const Words& typed) {
                 // The answer tells about the sending only. The dump may have been written even
                 // when nothing is sent, so its path is shown separately, and only when there is
                 // one.
                 Tell(reports.WriteCrashDump(), typed[0]);
                 if (!reports.writtenDump().empty()) Say(FromUtf8(reports.writtenDump().string()));
             },
             developers},
            {"makehang", [this](const Words&) { Say(reports.WriteHangDump() ? "makehang OK" : "Fail"); },
             developers},
            {"showlog", [this](const Words&) { logs.main.ShowLogWindow(!logs.main.IsLogWindowVisible()); },
             developers},
            {"setlogsize", [this](const Words& typed) { SetLogSize(typed); }, developers},
            {"meminfo", [this](const Words&) { LogSystem(logs.main); }, developers},
            {"memorycheck", [this](const Words&) { WriteClientMemory(); }, developers},
        }),
        chat.places.loading.Add(LoadingPlace::WorldEntryScreen,
                                [this] { m_memoryBefore = ReadMemoryFacts().usedAddresses; }),
        chat.places.zone.Add(ZonePlace::Artifacts, [this] { m_lastZone = chat.world.zones.number(); }),
    };
}

// The server that the client has connected to last.
std::string GameReports::ServerAddress() const {
    const auto& servers = login.servers;
    const auto index = static_cast<std::size_t>(login.server);
    // A negative number would turn into a huge index, and the list may be shorter than the number
    // says. In both cases, and outside a game connection, the login server's address from the
    // settings is used.
    const bool plays = chat.net.current().GetNetType() == NetType::Game && login.server >= 0;
    return plays && index < servers.size() ? Dotted(servers[index].address) : settings.Address;
}

std::string GameReports::DrawListText() const {
    auto text = Sprintf("\ndobuf list %d\n", drawn.count());
    for (int i = 0; i < drawn.count(); ++i) {
        // A picture that belongs to no character has a null pointer here and is listed with
        // char_pos -1.
        const auto& [picture, at, character] = drawn[i];
        text += Sprintf("dobuf[%d] zorder:%#08x x:%d y:%d _p:-1 zc:%d char_pos:%d\n", i, drawn.zorder(i),
                        at.x, at.y, picture->kind, character ? chat.world.characters.SlotOf(*character) : -1);
    }
    return text;
}

std::string GameReports::CharacterListText() const {
    std::string text = "\n_char list 2048\n";
    for (const char_type& character : chat.world.characters.all())
        text += Sprintf("_char[%d]\n", character.id()) + char_debug_dump(character);
    return text;
}

std::string GameReports::DataBoxReport() const {
    std::string text = "\n[ DataBox ]\n";
    // Chooses the format by what the value holds: text is written with %s, anything else as a
    // number with %d.
    const auto add = [&](const char* key, const FormatValue& value) {
        text += Sprintf(value.text() ? "[ %s ] = [ %s ]\n" : "[ %s ] = [ %d ]\n", key, value);
    };
    text += "[ Int ]\n";
    add("Account.Serial", login.accountSerial);
    add("Char.Serial", login.hero().id);
    add("Cmd::NPCImg", chat.world.view.npcImage);
    add("DrawSortObject.i", chat.world.view.drawing);
    add("zoneinfo.cur_zone", chat.world.zones.number());
    // Set by the zone hook of the constructor, and -1 until that has run once.
    add("zoneinfo.cur_zone.Old", m_lastZone);
    text += "[ String ]\n";
    add("Char.Name", ToUtf8(login.hero().name));
    add("ServerIP.Game", ServerAddress());
    add("ServerIP.Login", settings.Address);
    add("UserID", ToUtf8(login.account));
    add("Version.Client", version);
    add("Version.Server", login.serverVersion);
    return text;
}

void GameReports::RecvFTPOnOff(PacketReader in) {
    const auto kind = in.u32();
    logs.main.Print("%s(%d): F_ServerConfig_ClientDumpToFtp::nFtpSendKind = %d", "CUtility::RecvFTPOnOff",
                    144, kind);
    // Only 1 switches the uploads on; 0, 2 or any other number switches them off, and later
    // requests are answered with NoHost.
    reports.SetReportUploader(kind == 1);
}

void GameReports::Say(std::string_view text) { chat.world.notices.add_notice_line(text, NoticeColour::Blue); }

void GameReports::Tell(Reports::Answer answer, std::string_view command) {
    // Indexed by the value of Reports::Answer, so the order must stay Sent, NoHost, Busy. Busy is
    // 2 and picks the last text.
    constexpr std::array says = {"OK", "not sent, there is no report server",
                                 "not sent, another one is on its way"};
    Say(Sprintf("/%s : %s", command, At(says, answer)));
}

void GameReports::SetLogSize(const Words& typed) {
    if (typed.size() < 2) return Say("/setlogsize [size]");
    int lines = 0;
    const auto& text = typed[1];
    // Input that isn't a number, is too large or is negative changes nothing. Only the error code
    // is tested, not where reading stopped, so "12x" counts as 12.
    if (std::from_chars(text.data(), text.data() + text.size(), lines).ec == std::errc{} && lines >= 0)
        logs.main.SetMaxLines(lines);
}

void GameReports::WriteClientMemory() {
    const auto now = machine.clock.GetLocalTime();
    // The name is exact to the minute, so a second /memorycheck within the same minute uses the
    // same file name.
    const auto name = Sprintf("ClientMem_%04d년%02d월%02d일-%02d시%02d분.txt", now.year, now.month, now.day,
                              now.hour, now.minute);
    const auto text = ClientMemoryText(ReadMemoryFacts(), m_memoryBefore);
    if (!WriteWholeFile(machine.gameFolder / name, std::as_bytes(std::span{text})))
        machine.showBox(BoxKind::Error, "경고", "다른곳에서 파일이 열려있거나, 만들 수 없습니다.");
}
