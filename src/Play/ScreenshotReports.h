#pragma once
// The game server is told of each picture that the player takes, and the player what it says to that.

#include "Graphic/Screenshot.h"
#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "World/Notices.h"

class ScreenshotReports {
public:
    ScreenshotReports(Screenshots& screenshots, CFenNetMngr& net, Notices& notices, const TextDeal& texts);

private:
    void SendScreenshot(const ScreenshotInfo& info);
    void RecvScreenshotSucess();
    void RecvScreenshotFail();

    Screenshots& m_screenshots;
    CFenNetMngr& m_net;
    Notices& m_notices;
    const TextDeal& m_texts;
    CRecvRegistHandler<ScreenshotReports> m_packets;
};
