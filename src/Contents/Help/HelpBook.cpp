#include "Help/HelpBook.h"

#include "Support/At.h"
#include "Support/TextCode.h"

#include <charconv>

namespace {

constexpr std::string_view First = "data\\ext\\hlp\\hlp01.dat";
constexpr Rect TextArea{16, 71, 245, 377};

// Takes the first word of the next line and removes the whole line.
std::string_view TakeWord(std::string_view& text) {
    auto line = text.substr(0, text.find('\n'));
    text.remove_prefix(std::min(line.size() + 1, text.size()));
    line.remove_prefix(std::min(line.find_first_not_of(" \t\r"), line.size()));
    return line.substr(0, line.find_first_of(" \t\r"));
}

// The first page's file begins with the names of all pages.
std::vector<std::string> TakeNames(std::string_view& text) {
    constexpr int most = 1000;
    constexpr std::size_t longest = 63;
    std::string_view rest = text;
    if (TakeWord(rest) != "//st") return {};
    const auto number = TakeWord(rest);
    int count = 0;
    std::from_chars(number.data(), number.data() + number.size(), count);
    std::vector<std::string> names;
    for (int i = count < 0 || count > most ? 1 : count; i > 0; --i)
        names.emplace_back(CutText(TakeWord(rest), longest));
    TakeWord(rest);
    text = rest;
    return names;
}

} // namespace

HelpBook::HelpBook(Ui& ui, const DataFolder& folder)
    : window{ui,
             {.id = Id,
              .images = {{"Help", "data\\ext\\help.dat"}},
              .background = {"Help", 1, 0},
              .size = {285, 460}}},
      m_folder{folder} {
    Buttons({{"Previous",
              {118, 390},
              {"Help", 1, {-1, 4, 5, 6}},
              [this] { Turn(-1); },
              {.enabled = [this] { return number() > 1; }}},
             {"Next",
              {237, 390},
              {"Help", 1, {-1, 1, 2, 3}},
              [this] { Turn(1); },
              {.enabled = [this] { return number() < static_cast<int>(m_names.size()); }}},
             {"Close",
              {204, 413},
              {"btn_log", 4, {-1, 1, 2, 3}, {46, 35}},
              [this] { Hide(); },
              {.key = Key::Enter}},
             {"Exit", {258, 3}, Cross, [this] { Hide(); }, {.key = Key::Escape}}});
    Scroll(m_lines, {{"Up", "Down", "Thumb"}, {261, 40}, {261, 385}});
    Texts({{[this] { return Sprintf("$6%d$2/$0%d", number(), m_names.size()); }, {203, 392}, Align::Centre}});
}

void HelpBook::OnOpen(int) {
    m_names.clear();
    m_page = {};
    m_ui.windows.close_all_windows(0, Id);
    Open(std::string{First});
}

void HelpBook::OnClose() { m_page = {}; }

int HelpBook::number() const {
    const auto found = std::ranges::find(m_names, m_name);
    return found == m_names.end() ? 0 : static_cast<int>(found - m_names.begin()) + 1;
}

void HelpBook::Turn(int by) {
    const auto to = static_cast<std::size_t>(number() + by - 1);
    if (to < m_names.size()) Open(std::string{m_names[to]});
}

// When there is no such page, the current one stays open.
void HelpBook::Open(const std::string& name) {
    m_name = name;
    const auto bytes = m_folder.Read(name);
    if (!bytes) return;
    std::string_view text{reinterpret_cast<const char*>(bytes->data()), bytes->size()};
    text = text.substr(0, text.find('\0'));
    if (name == First) m_names = TakeNames(text);
    m_page = LayOut(text, m_ui.fonts);
    m_lines.SetCount(m_page.lines);
    m_lines.MoveTo(0);
}

int HelpBook::LinkUnder(Point pointer) const {
    const Point at = pointer - area().origin();
    if (!TextArea.contains(at)) return -1;
    return m_page.LinkAt(at - TextArea.origin() + Point{0, HelpPage::LineHeight * m_lines.first});
}

bool HelpBook::OnMouse(const MousePress& press) {
    if (window::OnMouse(press)) return true;
    const int link = press.button == MouseButton::Left ? LinkUnder(press.at) : -1;
    if (link >= 0) Open(std::string{At(m_page.links, link)});
    return link >= 0;
}

bool HelpBook::OnWheel(int steps, Point at) {
    constexpr int lines = 2;
    if (!HitTestOpen(at)) return false;
    m_lines.MoveTo(m_lines.first - lines * steps);
    return true;
}

void HelpBook::DrawOver(const Canvas& canvas) {
    m_page.Draw(canvas.Clipped(TextArea).Moved(TextArea.origin()), m_lines.first, m_lines.visible,
                LinkUnder(m_ui.pointer.at));
}
