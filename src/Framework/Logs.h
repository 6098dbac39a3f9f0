#pragma once
// What the client tells its makers. The logs are there before everything else and end after it.

#include "Framework/Machine.h"
#include "Support/LogFile.h"

struct Logs {
    explicit Logs(const Machine& machine);

    // Each has a file a day. The main log writes only on the developers' network, or when somebody asks it
    // to.
    void OpenMainLog();
    void OpenNetworkLog();
    void OpenPatchLog();
    XLog& OpenAreaLog(); // marks on the maps that no table explains
    XLog& OpenSiegeLog();
    XLog& OpenPointsLog(); // guilds on a war's scoreboard whose names are missing

    CXLogImplement main;
    CXLogImplement network;
    CXLogImplement patch;
    CXLogImplement areas;
    CXLogImplement siege;
    CXLogImplement points;

private:
    const Clock& m_clock;
};

// The first line of a log.
void IntroduceProcess(XLog& log);
