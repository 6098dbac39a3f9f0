/*
 * Turns a developer's script into tables under the game folder's autopatch directory and reports
 * the outcome in a log and a box. Old autopatch files are removed first, then the script is loaded
 * and run, and at the end the result is copied on and the log is opened for reading.
 */
#include "Framework/Converter.h"

#include "Data/Tables/ServerScript.h"
#include "Framework/DevelopersNetwork.h"
#include "Framework/Logs.h"
#include "Framework/Patches.h"

#include <unistd.h>

void RunConverter(const Machine& machine, const Settings& settings, const std::string& script) {
    if (!IsInHouseNetwork(machine.addresses, settings.Network)) return;
    DeleteAutopatchFiles(machine.gameFolder);

    Logs logs{machine};
    const auto day = machine.clock.GetLocalTime();
    logs.main.ShowLogWindow(true);
    logs.main.SetLevel(3);
    logs.main.SetLogFile(Sprintf("ConvertLog%d_%4d_%02d_%02d.txt", getpid(), day.year, day.month, day.day));
    IntroduceProcess(logs.main);

    const auto show = [&](const std::string& text) { machine.showBox(BoxKind::Information, "알림", text); };
    CServerScriptData converter{static_cast<std::uint8_t>(settings.TextMask), logs.main};
    // Without data there is nothing to time or copy, so the run ends with the box alone.
    if (!converter.LoadScriptFile(script)) return show(" 파일 제작 실패.\n 데이터 없음");

    logs.main.Write(" 파일 제작 시작.");
    const auto start = machine.clock.Now();
    const bool written = converter.RunScript(machine.gameFolder / "autopatch");
    // The clock counts thousandths of a second: a difference of 2500 is shown as 2.50.
    const auto seconds = static_cast<double>(machine.clock.Now() - start) / 1000;
    const auto result = written ? Sprintf(" 파일 제작 완료. %.02f초 경과", seconds) : " 파일 제작 실패.";
    logs.main.Write(result);
    CopyAutopatchToDownload(machine.gameFolder, logs.main);
    show(result);
    machine.openDocument(logs.main.GetLogFileName());
}
