/*
 * One window serves two questions, and the mode it is opened with decides which buttons, texts and
 * boxes it has. Make and Join hand the entered text to ChatRooms, which sends the request, and
 * then hide the window without waiting for the server's answer.
 */
#include "ChatRooms/MakeChannelChattingRoom.h"

#include "Interface/OwnText.h"

namespace {

enum Box { TitleBox = 8, PasswordBox = 9 };

} // namespace

MakeChannelChattingRoom::MakeChannelChattingRoom(Ui& ui, ChatRooms& rooms)
    : window{ui, {.id = Id, .background = {"CommonUIBack", 0, 2}, .at = {257, 200}}}, m_rooms{rooms} {
    const auto hide = [this] { Hide(); };
    // Rows with one of these options belong to that mode alone, so two buttons can share a place
    // and a key. Rows without them, such as the password, belong to both.
    const RowOptions making{.modes = {Making}}, password{.modes = {Password}};
    const auto with = [](RowOptions options, Key key) {
        options.key = key;
        return options;
    };
    Buttons({
        {308, {80, 110}, YesButton, [this] { Make(); }, with(making, Key::Enter)},
        {309, {160, 110}, NoButton, hide, with(making, Key::Escape)},
        {313, {80, 110}, YesButton, [this] { Join(); }, with(password, Key::Enter)},
        {314, {160, 110}, NoButton, hide, with(password, Key::Escape)},
    });
    Texts({
        {OwnText("建立聊天室"), TopMiddle(0, 14), Align::Centre, "$6", making},
        {OwnText("加入聊天室"), TopMiddle(0, 14), Align::Centre, "$6", password},
        {OwnText("名称"), {90, 47}, Align::Right, "", making},
        {OwnText("密码"), {90, 77}, Align::Right},
    });
    const auto enter = [this](EditBox&) { mode() == Making ? Make() : Join(); };
    Edits({{TitleBox, Rect::at({100, 46}, {130, 14}), enter, {}, {Making}},
           {PasswordBox, Rect::at({100, 76}, {40, 14}), enter}});
}

void MakeChannelChattingRoom::OnOpen(int mode) {
    // Both boxes are emptied in either mode, so no password is left from the last time.
    for (const int box : {TitleBox, PasswordBox}) ui().edits[box].SetText("");
    ui().edits.focus_edit(mode == Making ? TitleBox : PasswordBox);
}

void MakeChannelChattingRoom::Make() {
    const auto& title = ui().edits[TitleBox].text();
    const auto& password = ui().edits[PasswordBox].text();
    // Without a title nothing is sent, and the window stays open.
    if (m_rooms.Make(title, password)) Hide();
}

void MakeChannelChattingRoom::Join() {
    if (ui().edits[PasswordBox].empty()) return;
    m_rooms.JoinWith(ui().edits[PasswordBox].text());
    Hide();
}
