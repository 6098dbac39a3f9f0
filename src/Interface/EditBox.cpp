/*
 * Keeps the text, caret and selection of one box, filters what is typed, and draws the result.
 * Places in the real text differ from places in the shown text for passwords, numbers and text
 * that is being composed. Shown builds the visible string, ShownPlace converts a place to it, and
 * PlaceOf turns that into pixels; drawing, clicking and scrolling rest on these three. Typing,
 * erasing and moving the caret end in KeepZeroSelected, so a number that is zero stays selected.
 */
#include "Interface/EditBox.h"

#include "Graphic/TextCodes.h"
#include "Interface/TextLines.h"
#include "Support/Format.h"

#include <charconv>
#include <limits>
#include <utility>

namespace {

constexpr int LineStep = 12;
constexpr int Overhang = 4; // some boxes are slightly narrower than the longest text that they accept
constexpr int MoneyMargin = 10;
constexpr Colour DisabledText = Bgr(0x00FF00);

constexpr auto Largest = std::numeric_limits<std::uint64_t>::max();

std::uint64_t Times(std::uint64_t number, std::uint64_t times) {
    // Dividing first finds an overflow before it happens, and the result then stays at the largest
    // value. `times` must not be 0, which Shown checks before it calls this.
    return number > Largest / times ? Largest : number * times;
}

bool IsPrintable(std::string_view character) {
    // The cast matters for bytes above 127: as a signed char they would be negative and count as
    // control characters.
    return character == "\r\n" || static_cast<unsigned char>(character.front()) >= ' ';
}
bool IsDigit(char c) { return c >= '0' && c <= '9'; }

} // namespace

EditBox::EditBox(const EditData& row, const CFontMng& fonts)
    : data{row}, m_fonts{&fonts}, m_area{Rect::at(row.at, row.size)} {
    SetText(row.text);
}

int EditBox::cell() const { return m_fonts->Cell("0", FontSlot::Standard).width; }

void EditBox::SetText(std::string_view text) {
    m_input.Set(text);
    m_typed = false;
    KeepZeroSelected();
}

std::uint64_t EditBox::number() const {
    std::uint64_t value = 0;
    auto [end, error] = std::from_chars(text().data(), text().data() + text().size(), value);
    // from_chars leaves `value` at 0 both without digits and when the number is too large, so only
    // the error tells the two apart.
    return error == std::errc::result_out_of_range ? Largest : value;
}

bool EditBox::ClampNumber(std::uint64_t most) {
    // An empty box is corrected although its number is 0. With `most` at 100, "250" becomes "100",
    // while "100" stays. SetText also clears m_typed, so a corrected amount no longer counts as
    // being written.
    if (!empty() && number() <= most) return false;
    SetText(empty() ? "0" : std::to_string(most));
    return true;
}

void EditBox::KeepZeroSelected() {
    // Compares the value and not the text, so "000" is selected just like "0".
    if (data.kind.digits && number() == 0) SelectAll();
}

bool EditBox::Type(std::string_view text) {
    if (readOnly) return false;
    bool changed = false;
    // Goes character by character, so a text that is too long is kept up to where the box is full.
    // Unsuitable characters are skipped, but a line break in a box with one line ends the input.
    for (std::size_t at = 0; at < text.size();) {
        const auto next = NextCharacter(text, at);
        auto character = text.substr(at, next - at);
        at = next;
        if (character == "\n") character = "\r\n";
        if (character == "\r\n" && !data.kind.lines) break;
        if (!IsPrintable(character) || (data.kind.digits && !IsDigit(character.front()))) continue;

        // The copy includes the selection that the character may replace, so undoing brings that
        // back, too.
        auto before = m_input;
        if (!m_input.Type(character, data.maxBytes)) break;
        // Lines can only be counted after the insertion, as a character in the middle can push
        // later text into a further line. A box 40 high takes 40 / 12 = 3 lines, and one lower
        // than 12 still takes one.
        if (data.kind.lines &&
            static_cast<int>(Lines(m_input.text()).size()) > std::max(1, m_area.height() / LineStep)) {
            m_input = before;
            break;
        }
        changed = true;
    }
    m_typed |= changed;
    KeepZeroSelected();
    return changed;
}

bool EditBox::Erase(int direction) {
    bool changed = !readOnly && m_input.Erase(direction);
    KeepZeroSelected();
    return changed;
}

void EditBox::PressArrow(Key key, bool select) {
    auto lines = Lines(text());
    // Searching from the end puts a caret at a break into the line that starts there. Some line
    // must start at or before the caret, or the loop would run past the first one.
    auto line = lines.rbegin();
    while (line->first > m_input.caret()) ++line;
    if (key == Key::Left) m_input.Step(-1, select);
    if (key == Key::Right) m_input.Step(1, select);
    if (key == Key::Home) m_input.MoveTo(line->first, select);
    if (key == Key::End) {
        // When a line is broken by its width, the position after it is the start of the next line.
        bool goesOn = line != lines.rbegin() && line->last == std::prev(line)->first;
        m_input.MoveTo(goesOn ? PreviousCharacter(text(), line->last) : line->last, select);
    }
    KeepZeroSelected();
}

void EditBox::PutCaret(Point at) {
    // Turns the point on the screen into one relative to the text, and adds back what was scrolled
    // out on the left.
    at = at - m_area.origin() + Point{Scrolled(), 0};
    auto distance = [&](std::size_t place) {
        // Pairs compare their first part first, so a place in the clicked line beats those in
        // other lines, however near these are in x. A click at y = 30 gives 0 for the line at 24,
        // and 30 - 12 - 6 = 12 for the line at 12.
        auto [x, y] = PlaceOf(ShownPlace(place));
        return std::pair{at.y < y || at.y >= y + LineStep ? std::abs(at.y - y - LineStep / 2) : 0,
                         std::abs(at.x - x)};
    };
    std::size_t nearest = 0;
    for (std::size_t place = 0; place < text().size();) {
        place = NextCharacter(text(), place);
        if (distance(place) < distance(nearest)) nearest = place;
    }
    m_input.MoveTo(nearest, false);
    KeepZeroSelected();
}

void EditBox::Compose(std::string_view front, std::string_view behind) {
    m_composed = front;
    m_composed += behind;
    m_composedCaret = front.size();
}

std::string EditBox::Shown() const {
    // The text goes through number(), so an empty box shows 0 and "007" shows 7. With `times` at
    // 100, "25" is shown as 2,500.
    if (IsNumber()) {
        auto times = data.kind.times;
        return times == 0 ? std::to_string(number()) : format_comma_u64(Times(number(), times));
    }
    if (data.kind.password) return std::string(ShownPlace(text().size()), '*');
    if (!IsComposing()) return text();
    auto selection = m_input.selection();
    // The composed text stands in for the selection only in what is shown; m_input doesn't change
    // until the text is typed.
    return text().substr(0, selection.first) + m_composed + text().substr(selection.last);
}

std::size_t EditBox::ShownPlace(std::size_t place) const {
    if (IsNumber()) {
        auto shown = Shown();
        // The end is a case of its own, because a multiplied number has more digits than the text.
        // Otherwise digits are counted and commas passed over: place 2 in "2500", shown as 2,500,
        // becomes 3.
        if (place == text().size()) return shown.size();
        std::size_t at = 0;
        for (; place > 0 && at < shown.size(); ++at) place -= IsDigit(shown[at]);
        return at;
    }
    if (data.kind.password) {
        std::size_t characters = 0;
        for (std::size_t at = 0; at < place; at = NextCharacter(text(), at)) ++characters;
        return characters;
    }
    return place;
}

std::size_t EditBox::ShownCaret() const {
    return IsComposing() ? m_input.selection().first + m_composedCaret : ShownPlace(m_input.caret());
}

std::vector<TextRange> EditBox::Lines(std::string_view shown) const {
    if (!data.kind.lines) return {{0, shown.size()}};
    return BreakLines(shown, m_area.width() / cell());
}

Point EditBox::PlaceOf(std::size_t shownPlace) const {
    auto shown = Shown();
    auto lines = Lines(shown);
    auto line = lines.size() - 1;
    while (lines[line].first > shownPlace) --line;
    auto first = lines[line].first;
    int x = cell() * Columns(std::string_view{shown}.substr(first, shownPlace - first));
    // Moves x by the free room on the left, to match the right alignment in DrawText. With a width
    // of 100, cells of 6 and 4 columns, the text starts at 100 - 10 - 24 = 66.
    if (data.kind.money) x += m_area.width() - MoneyMargin - cell() * Columns(shown);
    return {x, LineStep * static_cast<int>(line)};
}

int EditBox::Scrolled() const {
    if (data.kind.lines || IsNumber()) return 0;
    // Scrolls just far enough for the caret, 2 wide, to end at the overhang. In a box 100 wide, a
    // caret at 130 gives 130 - 100 - 4 + 2 = 28, so it covers 102 to 104.
    return std::max(0, PlaceOf(ShownCaret()).x - m_area.width() - Overhang + 2);
}

Rect EditBox::CaretArea() const {
    auto at = m_area.origin() + PlaceOf(ShownCaret()) - Point{Scrolled(), 1};
    return Rect::at(at, {IsComposing() ? 12 : 2, 14});
}

Rect EditBox::TypingArea() const {
    auto at = m_area.origin() + PlaceOf(ShownPlace(m_input.selection().first)) - Point{Scrolled(), 1};
    return Rect::at(at, {2, 14});
}

void EditBox::DrawText(const Canvas& canvas, std::string_view shown) const {
    auto [x, y] = m_area.origin();
    TextStyle style{.colour = m_state == EditState::Disabled ? DisabledText : White, .codes = Codes::None};
    if (IsNumber() && data.kind.money)
        return void(canvas.Text({m_area.right - MoneyMargin, y}, color_digit_groups(shown), Align::Right));
    for (auto line : Lines(shown)) {
        canvas.Text({x, y}, shown.substr(line.first, line.size()), style);
        y += LineStep;
    }
}

void EditBox::Mark(const Canvas& canvas, TextRange shownRange, int top, int height, Colour colour) const {
    auto shown = Shown();
    for (auto line : Lines(shown)) {
        // Cuts the range to this line, so a selection over several lines becomes one bar in each.
        auto first = std::max(line.first, shownRange.first);
        auto last = std::min(line.last, shownRange.last);
        if (first >= last) continue;
        auto at = m_area.origin() + PlaceOf(first) + Point{0, top};
        int width = cell() * Columns(std::string_view{shown}.substr(first, last - first));
        canvas.Fill(Rect::at(at, {width, height}), colour);
    }
}

void EditBox::Draw(const Canvas& canvas, std::optional<int> caretAlpha) const {
    if (m_state == EditState::Hidden) return;
    auto [x, y] = m_area.origin();
    canvas.Fill(Rect::at({x - 2, y - 4}, {m_area.width(), m_area.height() + 4}), Argb(0x800A0A0A));

    // Only the box with the focus scrolls; the others show their text from the start.
    int scrolled = caretAlpha ? Scrolled() : 0;
    Rect seen{x, y - 4, m_area.right + Overhang, m_area.bottom + Overhang};
    const bool isWhole = data.kind.lines || IsNumber(); // a number without its last digit is another one
    auto inside = canvas.Clipped(isWhole ? Rect{seen.left, 0, 800, 600} : seen).Moved({-scrolled, 0});
    DrawText(inside, Shown());
    if (!caretAlpha) return;

    if (IsComposing()) {
        auto first = m_input.selection().first;
        Mark(inside, {first, first + m_composed.size()}, 13, 1, White);
    } else if (!IsNumber()) {
        auto [first, last] = m_input.selection();
        Mark(inside, {ShownPlace(first), ShownPlace(last)}, 0, 13, Argb(0x800000FF));
    }
    auto colour = White;
    colour.alpha = static_cast<std::uint8_t>(*caretAlpha);
    // Uses the canvas that wasn't moved, as CaretArea has already subtracted the scrolling.
    canvas.Fill(CaretArea(), colour);
}
