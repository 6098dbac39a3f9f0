#pragma once
// Reports each screenshot to the game server, and shows the player its answer.

#include "Graphic/Screenshot.h"
#include "Play/GameTools.h"

class ScreenshotReports {
public:
    explicit ScreenshotReports(const GameTools& game);

private:
    void SendScreenshot(const ScreenshotInfo& info);
    void RecvScreenshotSucess();
    void RecvScreenshotFail();

    const GameTools& m_game;
    CRecvRegistHandler<ScreenshotReports> m_packets;
};
