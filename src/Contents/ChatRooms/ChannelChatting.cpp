/*
 * Fills the window that lists the chat rooms and passes the player's wish on to ChatRooms. A click
 * on a row only marks it and writes its number into the box; the join button, or the box's own
 * callback, then joins whatever number stands there. DrawContent keeps the scroll range equal to
 * the number of rooms.
 */
#include "ChatRooms/ChannelChatting.h"

#include "Interface/OwnText.h"
#include "Support/At.h"

namespace {

constexpr TextId Title{323, 2};

constexpr int NumberBox = 7;

} // namespace

ChannelChatting::ChannelChatting(Ui& ui, ChatRooms& rooms)
    : window{ui, {.id = Id, .background = {"CommonUIBack", 0, 5}, .at = {180, 60}}}, m_rooms{rooms} {
    constexpr int step = 18;
    // Looked up on each call, because a new list replaces the rows that a kept reference would
    // point to.
    const auto room = [this](int row) -> const ChatRooms::Room& { return At(m_rooms.rooms(), row); };
    Buttons({
        {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"Make", {20, 278}, {"CommonUIBtn", 10, {0, 1, 2, 3}}, [&rooms] { rooms.OpenMaker(); }},
        {"Join", {330, 278}, {"CommonUIBtn", 10, {0, 1, 2, 3}}, [this] { Join(); }},
    });
    Texts({
        {Title, TopMiddle(0, 10), Align::Centre, "$6"},
        {OwnText("建立"), {63, 284}, Align::Centre},
        {OwnText("加入"), {373, 284}, Align::Centre},
        {OwnText("房间号码"), {285, 284}, Align::Right},
    });
    Edits({{NumberBox, Rect::at({292, 283}, {28, 14}), [this](EditBox&) { Join(); }}});
    Scroll(m_scroll, {{305, 306, 307}, {412, 44}, {412, 244}});
    List({.scroll = m_scroll,
          .at = {20, 44},
          .step = step,
          .columns = {{[room](int row) { return std::to_string(room(row).number); }, {30, 2}, Align::Right},
                      {[room](int row) { return room(row).title; }, {50, 2}},
                      {[room](int row) { return std::string{room(row).locked ? "*" : ""}; }, {370, 2}}},
          .row = {385, step},
          .chosen = [this](int row) { return row == m_chosen; },
          .onClick = [this](int row) { Choose(row); }});
}

void ChannelChatting::Choose(int row) {
    m_chosen = row;
    ui().edits[NumberBox].SetText(std::to_string(At(m_rooms.rooms(), row).number));
}

void ChannelChatting::Join() {
    const auto& box = ui().edits[NumberBox];
    // The number in the box counts, even when another row is marked. An empty box does nothing.
    if (!box.empty()) m_rooms.Join(static_cast<int>(box.number()));
}
