#pragma once
// Pages about the game, which lead to each other. The first one lists them in the order in which they are read.

#include "Data/DataFolder.h"
#include "Help/HelpPage.h"
#include "Interface/Window.h"

class HelpBook final : public window {
public:
    static constexpr int Id = WindowId::HelpBook;

    HelpBook(Ui& ui, const DataFolder& folder);

    bool OnMouse(const MousePress& press) override;
    bool OnWheel(int steps, Point at) override;

private:
    void Open(const std::string& name);
    void Turn(int by);
    int number() const; // of the page in the list, from 1; 0: it isn't there
    int LinkUnder(Point pointer) const;
    void OnOpen(int) override;
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;

    const DataFolder& m_folder;
    std::vector<std::string> m_names;
    std::string m_name; // of the page that is open
    HelpPage m_page;
    ScrollModel m_lines{.visible = 22};
};
