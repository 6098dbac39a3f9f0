#pragma once
// The window of the post box: the list of letters, a letter with its attachments, and the form for a new one.

#include "Interface/Window.h"
#include "Letters/PostBox.h"

class Mail final : public window {
public:
    static constexpr int Id = WindowId::Mail;
    enum Mode { List = 1, Reading, Writing };

    Mail(Ui& ui, const GameTools& game, PostBox& post);

private:
    void AddFrame();
    void AddList(const GameTools& game);
    void AddLetter(const GameTools& game);
    void AddForm(const GameTools& game);
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    const PostBox::Heading& At(int row) const { return m_post.letter(m_scroll.first + row); }
    void Reply(int row);
    void Send();

    PostBox& m_post;
    ScrollModel m_scroll{.visible = 5, .count = PostBox::Most};
};
