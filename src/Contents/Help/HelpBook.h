#pragma once
// Pages about the game, which have links to each other. The first page lists all others.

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
    int number() const; // position of the page in the list, from 1; 0: it isn't listed
    int LinkUnder(Point pointer) const;
    void OnOpen(int) override;
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;

    const DataFolder& m_folder;
    std::vector<std::string> m_names;
    std::string m_name; // name of the open page
    HelpPage m_page;
    ScrollModel m_lines{.visible = 22};
};
