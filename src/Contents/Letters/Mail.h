#pragma once
// The post box: what has come, a letter with what lies in it, and the form for one's own.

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
