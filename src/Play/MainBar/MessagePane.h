#pragma once
// The list of messages on the main bar: its newest lines, or older ones for as long as the player reads them.

#include "Interface/Controls.h"
#include "Interface/Ui.h"
#include "Play/Chat/Chat.h"

class MessagePane {
public:
    MessagePane(Ui& ui, const Chat& chat);

    void AddButtons(Controls& bar);
    void Unfold(int rows);  // 0 to 2 further rows of the bar
    void Scroll(int lines); // above 0 to older ones
    void Draw(const Canvas& screen);

private:
    struct Room {
        int top, lines;
    };
    static constexpr int Step = 14;

    std::size_t count() const { return static_cast<std::size_t>(m_room.lines); }
    std::size_t Oldest() const; // that can be the last one shown
    std::size_t Last() const;   // behind the last one shown
    void ShowUntil(std::size_t last);

    Ui& m_ui;
    const MessageList& m_lines;
    GuildMarks& m_marks;
    std::vector<ImgRecord> m_icons;
    Room m_room;
    std::optional<std::size_t> m_last; // nothing: the newest
    Milliseconds m_read = 0;           // when he scrolled last
};
