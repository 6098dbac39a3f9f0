#pragma once
// The window for letters, buddies and blocked names, with one tab for each. Further pages are for writing and
// reading a letter.

#include "Interface/Window.h"
#include "Letters/Letters.h"

class Letter final : public window {
public:
    static constexpr int Id = WindowId::Letter;
    enum Mode { Lists = 1, Writing, Reading };

    Letter(Ui& ui, Letters& letters);

private:
    enum Tab { Received, Buddies, Blocked };

    void AddLists();
    void AddPages();
    void OnOpen(int mode) override;
    void OnClose() override { m_letters.Leave(); }
    void DrawContent(const Canvas& canvas) override;

    const std::vector<std::string>& Names() const;
    std::string RowText(int row) const;
    bool IsChosen(int row) const;
    void Choose(int row);
    void Turn(int tab);
    void Delete();
    void Send();

    Letters& m_letters;
    int m_tab = Received;
    std::string m_chosen; // a buddy or a blocked player
    ScrollModel m_scroll{.visible = 5};
};
