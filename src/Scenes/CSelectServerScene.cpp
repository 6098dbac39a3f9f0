/*
 * Lists the game servers in rows and lets the player scroll through them. EachShown is the one
 * place that matches a server with its row and button; updating, lamps and names go through it, so
 * they agree. Update runs once a frame and fits the buttons to the list and the scroll position in
 * LoginData.
 */
#include "Scenes/CSelectServerScene.h"

namespace {

constexpr int ServerNames = 553; // without those of servers that aren't listed

} // namespace

CSelectServerScene::CSelectServerScene(const SceneTools& tools, LoginData& data)
    : CGameScene{tools, {"data\\inter\\Loading007.dat", "data\\inter\\SelSvrUIData.dat"}}, m_data{data} {}

template <typename Do>
void CSelectServerScene::EachShown(Do act) {
    if (buttons().count() <= FirstRow) return;
    // The first row's button sets place and size for all rows. With first = 2, row 3 is server 5,
    // three heights lower, and belongs to button 7.
    const auto top = buttons()[FirstRow].area();
    const int count = static_cast<int>(m_data.servers.size()) - m_data.serverLines.first;
    for (int row = 0; row < std::min(count, LoginData::ServersShown); ++row)
        act(At(m_data.servers, m_data.serverLines.first + row), top + Point{0, row * top.height()},
            FirstRow + row);
}

void CSelectServerScene::Reset() {
    CGameScene::Reset();
    m_data.serverLines = {};
    // The base Reset has just shown all buttons. Update brings back only those rows that have a
    // server.
    for (int row = FirstRow; row < buttons().count(); ++row) SetButton(row, false, false);
    Update();
}

void CSelectServerScene::Update() {
    // Comes first, because the scroll buttons depend on it. With 12 servers and ten rows the last
    // position is 2.
    m_data.serverLines.SetLast(static_cast<int>(m_data.servers.size()) - LoginData::ServersShown);
    SetScrollButtons(m_data.serverLines, m_data.serverLines.last > 0);
    EachShown([this](const GameServer& server, Rect area, int button) {
        // Servers beyond the layout's last button still get a name and a lamp, but can't be
        // clicked.
        if (button >= buttons().count()) return;
        if (buttons()[button].at != area.origin()) buttons()[button].SetPosition(area.origin());
        SetButton(button, true, !server.closed());
    });
}

void CSelectServerScene::DrawPictures(const Canvas& screen) {
    EachShown([&](const GameServer& server, Rect row, int) { DrawLamp(screen, row, server.look()); });
}

void CSelectServerScene::DrawLamp(const Canvas& screen, Rect row, GameServer::Look look) const {
    constexpr Milliseconds frameTime = 280;
    // The frame changes every 280 ms: at 600 ms it is 2, so a new server shows the second picture
    // from the end.
    const auto frame = static_cast<int>(m_ui.clock.GetElapsedMs() / frameTime % 3);
    const auto draw = [&](int fromEnd, bool right) {
        // Lamps are counted from the end of the foreground pictures, so pictures added behind them
        // would shift them all.
        const int number = pictureCount() - fromEnd;
        const auto [width, height] = Picture(number).size;
        DrawPicture(screen, {right ? row.right - width : row.left, row.top + (row.height() - height) / 2},
                    number);
    };
    switch (look) {
    case GameServer::Look::New:
        draw(4 - frame, false);
        draw(4 - frame, true);
        break;
    case GameServer::Look::Busy:
        draw(1, false);
        break;
    case GameServer::Look::Quiet:
        draw(5, false);
        break;
    case GameServer::Look::Closed:
        break;
    }
}

void CSelectServerScene::DrawTexts(const Canvas& screen) {
    CGameScene::DrawTexts(screen);
    EachShown([&](const GameServer& server, Rect row, int button) {
        // Gives the server's index in the whole list: with first = 2, button 6 is index 4.
        const auto name = Text(ServerNames, m_data.serverLines.first + button - FirstRow);
        // The name's own colour codes are removed, or they would override the one put in front.
        screen.Text({row.left + row.width() / 2, row.top + 7},
                    server.closed() ? "$2" + strip_color_codes(name) : name, Align::Centre);
    });
}
