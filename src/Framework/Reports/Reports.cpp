/*
 * Collects texts about the client and sends them as one report, in two ways. While the game runs,
 * Send and WriteCrashDump create the texts directly and a worker thread uploads them. After a
 * crash, the watch calls Tell, which creates each text under a time limit and uploads without the
 * worker. Both ways share Files and GameLog, and differ in the Make function that they pass along.
 * Creating the game log takes the waiting lines out of the logs, so those lines appear in one
 * report only.
 */
#include "Framework/Reports/Reports.h"

#include "Framework/Reports/SystemTexts.h"
#include "Platform/FileSystem.h"
#include "Support/Version.h"

#include <cerrno>
#include <unistd.h>

namespace fs = std::filesystem;
using namespace std::chrono_literals;

namespace {

// DumpFile fills both patterns with the same five values: version, revision, date of the program,
// time and process id. A change to one pattern must keep their order.
constexpr auto CrashDumpName = "GameDump_V%s(%s)_%s_%s_%u.dmp";
constexpr auto HangDumpName = "Hang_V%s(%s)_%s_%s_%u.dmp";

// In code page 949, which its readers expect.
constexpr auto PacketRateTitle = "[ \xC6\xD0\xC5\xB6 \xBA\xF3\xB5\xB5 ]\n";

constexpr auto Missing = "\n...\n";
constexpr auto LongestText = 2500ms; // for creating one text, even on a busy machine

// In a running game the worst that a text can do is to throw.
std::string AsItIs(const Reports::Text& text) {
    try {
        return text();
    } catch (const std::exception&) {
        return Missing;
    }
}

// After a crash, creating a text could crash again, or wait for a lock that is never released.
std::string CarefullyOr(const std::string& otherwise, const Reports::Text& text) {
    // The attempt gets its own copy of the function and a share of the result, so neither depends
    // on this function's local variables if the attempt lasts longer than the wait.
    const auto made = std::make_shared<std::string>();
    return CrashWatch::Attempt([text, made] { *made = text(); }, LongestText) ? *made : otherwise;
}
std::string Carefully(const Reports::Text& text) { return CarefullyOr(Missing, text); }

// A file that can't be read gives an empty text, so the report still contains an entry for it. The
// bytes aren't converted, so this also works for dumps.
std::string TextOf(const fs::path& file) {
    const auto bytes = ReadWholeFile(file).value_or(Bytes{});
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

void WriteText(const fs::path& file, std::string_view text) {
    WriteWholeFile(file, std::as_bytes(std::span{text}));
}

std::string Lines(CXLogImplement& log, int error) {
    // Printed before the lines are taken out, so that the error becomes part of them.
    log.Print("GetLastError : %u : %s", error, GetErrorMessageText(error));
    std::string lines;
    while (const auto line = log.PopLine()) lines += *line + "\n";
    return lines;
}

} // namespace

std::string DescribeCrash(const Crash& crash) {
    auto text = Sprintf("Exception Code 0x%08x arised !!\n", crash.code);
    if (crash.code == Crash::ForbiddenAddress)
        text += Sprintf("[ Access violation. %s ]\n Access address : 0x%08x\n",
                        crash.writes ? "write" : "read", crash.address);
    else if (crash.code == Crash::UncaughtException)
        text += Sprintf(crash.said.empty() ? "[ C++ Throw ]\n%s\n" : "[ C++ Throw ]\n%s \"%s\"\n",
                        crash.thrown, crash.said);
    else
        text += "[ SEH ]\n";
    // Added to each of the three kinds above when the dump couldn't be written; 0 means that it
    // was.
    if (crash.dumpError != 0)
        text += Sprintf("Create Dump Failed.\nDumpError : 0x%08x\n\"%s\"", crash.dumpError,
                        GetErrorMessageText(crash.dumpError));
    return text;
}

Reports::Reports(const Machine& machine, const Settings& settings, Logs& logs)
    : m_machine{machine}, m_settings{settings}, m_logs{logs}, m_version{GetClientVersion(machine.gameFolder)},
      m_dump{DumpFile(CrashDumpName)} {
    // Without a watch no dumps can be written: WriteCrashDump then leaves writtenDump() empty and
    // WriteHangDump returns false. m_dump is named in advance, with the time of the start, and
    // DumpFile needs m_version for it, so m_version must be declared before m_dump.
    if (machine.reportsCrashes) m_watch.emplace(m_dump, [this](const Crash& crash) { Tell(crash); });
}

fs::path Reports::DumpFile(std::string_view pattern) const {
    return ResolvePath(m_machine.gameFolder, "Log\\Dump") /
           Sprintf(pattern, m_version, GetRevisionNumber(), GetExeFileDate(),
                   GetLocalTimeStamp(m_machine.clock), getpid());
}

std::string Reports::BuildReportName(std::string_view tag, std::uint32_t code) const {
    const auto facts = m_knowledge.facts();
    const int last = std::atoi(facts.server.c_str() + (facts.server.rfind('.') + 1));
    return Sprintf("%s_QX_V%s(%s)_L%03d_S%02d_N%s_C%07d_E%x_A%010u", tag, m_version, GetRevisionNumber(),
                   last, facts.serverIndex, GetLocalTimeStamp(m_machine.clock), facts.character, code,
                   facts.account);
}

std::string Reports::MoveDataName() const {
    const auto facts = m_knowledge.facts();
    // Ends with an underscore, because SendFile puts the ending directly after it.
    return Sprintf("MoveData_QX_V%s(%s)_S%02d_N%s_C%07d_", m_version, GetRevisionNumber(), facts.serverIndex,
                   GetLocalTimeStamp(m_machine.clock), facts.character);
}

std::string Reports::GameLog(int error, const Make& make) const {
    // Each part goes through make separately, so a part that fails is replaced by "..." and the
    // others are kept.
    auto log = make([&] { return Lines(m_logs.main, error); });
    log += "\n====NetLog====\n" + make([&] { return Lines(m_logs.network, error); });
    for (const auto& part : m_knowledge.state) log += make(part);
    return log;
}

void Reports::WriteGameLogDump(std::string_view name, int error) {
    WriteText(ResolvePath(m_machine.gameFolder, name), GameLog(error, AsItIs));
}

void Reports::KeepGameLog(const std::string& text) const {
    const auto file =
        ResolvePath(m_machine.gameFolder, "Log\\Dump") /
        Sprintf("GameLog_Ver%s_%s_%u.dat", m_version, GetLocalTimeStamp(m_machine.clock), getpid());
    WriteText(file, text);
}

std::vector<ReportFile> Reports::Files(const std::string& name, int error, const Make& make) {
    const auto stepLog = m_machine.gameFolder / Sprintf("LoadingThreadStep_%d.txt", getpid());
    // The game log must stay first: WriteCrashDump and Tell keep a local copy of files[0], and the
    // worker logs its name.
    return {
        {name + ".dat.Log", GameLog(error, make)},
        {name + ".Net.Log", make([&] { return TextOf(m_logs.network.GetLogFileName()); })},
        {name + ".PacketRate.txt", PacketRateTitle + make(m_knowledge.packetRate)},
        {name + ".SysInfo.txt", make([&] { return PcReport(m_machine); })},
        {name + ".LoadingThread.txt", make([&] { return TextOf(stepLog); })},
    };
}

Reports::Answer Reports::Send(std::vector<ReportFile> files) {
    if (!sends()) return Answer::NoHost;
    if (m_sending.running()) return Answer::Busy;
    // The thread owns the files from here on. The list must not be empty, since the first name is
    // used for the log.
    const bool began = m_sending.StartWorkerThread([this, files = std::move(files)](std::stop_token stop) {
        // When the client is ending, it gives the report a moment more.
        std::optional<std::chrono::steady_clock::time_point> leaves;
        // The first call after the stop request notes the time, and the answer stays false for 3
        // seconds from then. If the request is noticed at second 10, sending may go on until
        // second 13.
        const auto stopped = [&] {
            const auto now = std::chrono::steady_clock::now();
            if (stop.stop_requested() && !leaves) leaves = now;
            return leaves && now - *leaves > 3s;
        };
        const bool sent = SendFiles(m_settings, files, 60s, stopped);
        m_logs.main.Print("Report %s : %s", files[0].name, sent ? "OK" : "Fail");
    });
    return began ? Answer::Sent : Answer::Busy;
}

Reports::Answer Reports::Send(std::string_view tag) {
    // Both are tested before Files is called, as Files empties the logs. A refused report would
    // otherwise lose those lines for the next one.
    if (!sends()) return Answer::NoHost;
    if (m_sending.running()) return Answer::Busy;
    return Send(Files(BuildReportName(tag, 0), errno, AsItIs));
}

Reports::Answer Reports::SendFile(std::string_view name, std::string_view ending, std::string content) {
    return Send({{std::string{name} + std::string{ending}, std::move(content)}});
}

Reports::Answer Reports::WriteCrashDump(std::string message) {
    // Read before anything else, because the calls below may change errno.
    const int error = errno;
    const auto dump = DumpFile(CrashDumpName);
    m_written = m_watch && m_watch->WriteDump(dump, DumpContent::Calls) == 0 ? dump : fs::path{};
    const auto name = BuildReportName("Crash", 0);
    auto files = Files(name, error, AsItIs);
    // Kept on disk before sending, so the log exists even when the answer is NoHost or Busy.
    KeepGameLog(files[0].content);
    files.push_back({name + ".dmp", TextOf(dump)});
    files.push_back({name + ".emsg.txt", std::move(message)});
    return Send(std::move(files));
}

bool Reports::WriteHangDump() {
    return m_watch && m_watch->WriteDump(DumpFile(HangDumpName), DumpContent::Everything) == 0;
}

// The dump has been written. Everything after it may fail without losing the rest.
void Reports::Tell(const Crash& crash) {
    // If the proper name can't be made, the report takes the name of the prepared dump file
    // without its ending.
    const auto name = CarefullyOr(m_dump.stem(), [&] { return BuildReportName("Crash", crash.code); });
    // Gives the dump the time of the crash instead of the start. If that fails, the rest goes on
    // with the old path.
    const auto dump = CarefullyOr(m_dump, [&] {
        const auto dated = DumpFile(CrashDumpName);
        fs::rename(m_dump, dated);
        return dated.string();
    });
    // Must come before Files, which reads the main log.
    CrashWatch::Attempt([&] { LogSystem(m_logs.main); }, LongestText);
    auto files = Files(name, crash.lastError, Carefully);
    CrashWatch::Attempt([&] { KeepGameLog(files[0].content); }, LongestText);
    // The dump and the game log are on disk by now, so they remain when reports are switched off.
    if (!sends()) return;
    files.push_back({name + ".dmp", Carefully([&] { return TextOf(dump); })});
    files.push_back({name + ".emsg.txt", DescribeCrash(crash)});
    // Runs here and not in the worker, with a limit of 15 seconds both for the transfer and for
    // the attempt around it, so a hanging connection can't hold up the crashed client for longer.
    CrashWatch::Attempt([&] { SendFiles(m_settings, files, 15s, [] { return false; }); }, 15s);
}
