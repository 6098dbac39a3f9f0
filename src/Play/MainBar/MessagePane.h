#pragma once
// The message list on the main bar. It shows the newest lines, or older ones while the player reads them.

#include "Interface/Controls.h"
#include "Interface/Ui.h"
#include "Play/Chat/Chat.h"

class MessagePane {
public:
    MessagePane(Ui& ui, const Chat& chat);

    void AddButtons(Controls& bar);
    void Unfold(int rows);  // number of additional rows, 0 to 2
    void Scroll(int lines); // positive: to older lines
    void Draw(const Canvas& screen);

private:
    struct Room {
        int top, lines;
    };
    static constexpr int Step = 14;

    std::size_t count() const { return static_cast<std::size_t>(m_room.lines); }
    std::size_t Oldest() const; // the lowest number that the last visible line can have
    std::size_t Last() const;   // the number after the last visible line
    void ShowUntil(std::size_t last);

    Ui& m_ui;
    const MessageList& m_lines;
    GuildMarks& m_marks;
    std::vector<ImgRecord> m_icons;
    Room m_room;
    std::optional<std::size_t> m_last; // nothing: the newest line is visible
    Milliseconds m_read = 0;           // when the player scrolled last
};
