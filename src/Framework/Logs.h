#pragma once
// The client's logs. They are created before everything else and destroyed last.

#include "Framework/Machine.h"
#include "Support/LogFile.h"

struct Logs {
    explicit Logs(const Machine& machine);

    // Each log has one file a day. The main log is only written on the developers' network, or on
    // request.
    void OpenMainLog();
    void OpenNetworkLog();
    void OpenPatchLog();
    XLog& OpenAreaLog(); // marks on maps that no table explains
    XLog& OpenSiegeLog();
    XLog& OpenPointsLog(); // guilds on a war's scoreboard without a name

    CXLogImplement main;
    CXLogImplement network;
    CXLogImplement patch;
    CXLogImplement areas;
    CXLogImplement siege;
    CXLogImplement points;

private:
    const Clock& m_clock;
};

// Writes the first line of a log.
void IntroduceProcess(XLog& log);
