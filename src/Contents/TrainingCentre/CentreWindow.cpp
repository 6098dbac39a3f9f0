/*
 * Supplies the building blocks that the centre windows share. The texts it adds are functions that
 * look up the current centre when called, so a window follows the book without being rebuilt.
 */
#include "TrainingCentre/CentreWindow.h"

#include "Interface/Ui.h"

CentreWindow::CentreWindow(Ui& of, CentreBook& book, int id, int picture, Position at)
    : window{of,
             {.id = id,
              .images = {{std::string{CentrePictures}, "data\\inter\\PrivateTrainingCenterInter.dat"}},
              .background = {CentrePictures, 0, picture},
              .at = at}},
      m_book{book} {}

void CentreWindow::LargeButtons(std::initializer_list<LargeRow> rows) {
    constexpr int top = 5;
    const int middle = ui().Pictures(LargeButton).size().width / 2;
    for (const auto& [name, at, words, action] : rows) {
        Buttons({{name, at, LargeButton, action}});
        Texts({{words, at + Point{middle, top}, Align::Centre, "$P$9"}});
    }
}

TextSource CentreWindow::Joined(std::initializer_list<int> words, std::string style) const {
    // The list's values don't outlive the call, so the returned function keeps its own copy in a
    // vector.
    return [this, words = std::vector<int>{words}, style = std::move(style)] {
        std::string joined = style;
        for (const int word : words) joined += (word == words.front() ? "" : " ") + Text(Words, word);
        return joined;
    };
}

RowOptions CentreWindow::known() const {
    return {.when = [this] { return centre() != nullptr; }};
}

// known() hides the text without a current centre, which keeps `*centre()` from dereferencing
// null.
void CentreWindow::Amount(std::function<std::uint64_t(const Centre&)> of, Point at, Align align) {
    Texts({{[this, of = std::move(of)] { return Money(of(*centre())); }, at, align, "", known()}});
}

// Showing comes last, so this window is already hidden when the next one opens.
void CentreWindow::GoTo(int next, int mode) {
    Hide();
    ui().windows.ShowWindow(mode, next);
}
