#pragma once
// Lines of text in a box that grows with each line.
//
//     auto ranks = CTextListBox::Open(ui);
//     ranks->AddLine("$5Winner: $0Li Wei");
//     CTextListBox::Close(ui);          // removes all lines

#include "Interface/Window.h"

class CTextListBox final : public window {
public:
    static constexpr int Id = WindowId::CTextListBox;

    static std::shared_ptr<CTextListBox> Open(Ui& ui);
    static void Close(Ui& ui);

    explicit CTextListBox(Ui& ui);

    void AddLine(std::string line);

protected:
    void DrawContent(const Canvas& canvas) override;

private:
    std::vector<std::string> m_lines;
};
