/*
 * Measures and draws text that can contain codes for colours and links. TextWalk splits a text
 * into pieces at its codes, a TextLook takes up the code of each piece, and DrawPiece draws the
 * glyphs and returns the width by which the next piece moves right. Multiline text goes through a
 * MultilineDrawing, which lives for one call and keeps the position, font and link between pieces.
 * Characters can have several bytes, so texts are searched and cut by CharacterLength.
 */
#include "Graphic/Text.h"

#include "Graphic/Blocks.h"
#include "Graphic/GlyphPixels.h"
#include "Support/TextCode.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {

constexpr int LineStep = 14;
// Spares the work for rows that can't be seen. A row 14 pixels high that starts at -13 still
// reaches row 0.
bool IsRowShown(const RenderTarget& target, int y) { return y >= -13 && y < target.clip().bottom; }

// Calls the function for each character, given as its bytes.
template <typename Function>
void ForEachCharacter(std::string_view text, Function function) {
    // CharacterLength has to return at least 1, or the loop would not end.
    for (std::size_t at = 0, length = 0; at < text.size(); at += length) {
        length = CharacterLength(text, at);
        function(text.substr(at, length));
    }
}

// Finds any of some one-byte characters. Their bytes can also occur within longer characters, which are
// skipped.
std::size_t FindOneOf(std::string_view text, std::string_view wanted) {
    for (std::size_t at = 0, length = 0; at < text.size(); at += length) {
        length = CharacterLength(text, at);
        if (length == 1 && wanted.find(text[at]) != wanted.npos) return at;
    }
    return text.npos;
}

// Draws text with one look and font. Returns its width, even when nothing is visible.
int DrawPiece(const TextPainter& painter, Point at, std::string_view text, const TextLook& look,
              FontSlot font) {
    auto& fonts = painter.fonts();
    // The width is still needed for a hidden row, because the caller places the next piece by it.
    if (!IsRowShown(painter.target(), at.y)) return fonts.Width(text, font);

    // Draws one layer of all the characters and returns their width.
    auto draw = [&](Ink Glyph::*layer, Colour colour) {
        auto place = at;
        ForEachCharacter(text, [&](std::string_view character) {
            DrawInk(painter.target(), place, fonts.GetGlyph(character, font).*layer, colour);
            place.x += fonts.Cell(character, font).width;
        });
        return place.x - at.x;
    };
    // The halos of the whole piece come first; otherwise the halo of a character could cover the
    // core of the one before it.
    if (look.outlined) draw(&Glyph::halo, look.colour);
    return draw(&Glyph::core, look.core.value_or(look.colour));
}

// Where a line ends: at a line feed, or at a backslash followed by an "n".
struct LineEnd {
    // The line's text ends before this byte.
    std::size_t at;
    // The next line starts here. Both are the text's size when there is no line end, so that the
    // caller removes everything.
    std::size_t next;
};
LineEnd FindLineEnd(std::string_view text) {
    for (std::size_t at = 0, length = 0; at < text.size(); at += length) {
        if (text[at] == '\n') return {at, at + 1};
        if (text.substr(at, 2) == "\\n") return {at, at + 2};
        length = CharacterLength(text, at);
    }
    return {text.size(), text.size()};
}

// With an x of 100 and a width of 31, the text starts at 69 for Right and at 85 for Centre.
int AlignedX(int x, int width, Align align) {
    return align == Align::Right ? x - width : align == Align::Centre ? x - width / 2 : x;
}

// Draws a text of several lines. Colours and links continue across line breaks.
class MultilineDrawing {
public:
    // Keeps references to the painter and the style, which must outlive the object.
    MultilineDrawing(const TextPainter& painter, Point at, const MultilineStyle& style)
        : m_painter{painter}, m_style{style}, m_left{at.x}, m_at{at} {}

    void Draw(const TextPiece& piece) {
        // The code stands before its text, so it has to take effect first.
        m_look.Apply(piece.code, Codes::Multiline);
        switch (piece.code) {
        // "U" and "u" switch the font and then act like "Y" and "y", which only begin and end a
        // link.
        case 'U':
            m_font = FontSlot::Underlined;
            [[fallthrough]];
        case 'Y':
            BeginLink();
            break;
        case 'u':
            m_font = FontSlot::Standard;
            [[fallthrough]];
        case 'y':
            EndLink();
            break;
        case 'L': // the target of a link isn't drawn
            // A link is Found only once it has ended, so its target has to follow the code that
            // ends it. The first target is kept.
            if (m_link == Link::Found && m_result.link.empty()) m_result.link = piece.text;
            return;
        }
        DrawText(piece.text);
    }

    // Whether the pointer is on a link is known only at the link's end, when its text is already
    // drawn. Its parts are therefore drawn again here, over the first ones. The result is moved
    // out, so call this once.
    MultilineResult Finish() {
        if (m_link == Link::Found)
            for (auto& part : m_linkParts)
                DrawPiece(m_painter, part.at, part.text, {.colour = Bgr(0x0000FF)}, FontSlot::Underlined);
        return std::move(m_result);
    }

private:
    void DrawText(std::string_view text) {
        while (true) {
            // Without a control character find_first_of returns npos, which becomes the text's
            // size here.
            auto end = std::min(text.find_first_of("\t\r\n"), text.size());
            DrawPart(text.substr(0, end));
            if (end == text.size()) return;

            char control = text[end];
            text.remove_prefix(end + 1);
            if (control == '\t') {
                DrawPart("    ");
            } else if (!m_style.breakLines) {
                DrawPart(" ");
            } else {
                // Makes "\r\n" a single break instead of two.
                if (text.starts_with('\n')) text.remove_prefix(1); // breaks can have two characters
                m_at = {m_left, m_at.y + LineStep};
                ++m_result.lines;
            }
        }
    }

    void DrawPart(std::string_view text) {
        // The position must be stored before it moves on. The text is only a view, which stays
        // valid because it points into the caller's text or to a literal.
        if (m_link == Link::Open) m_linkParts.push_back({m_at, text});
        m_at.x += DrawPiece(m_painter, m_at, text, m_look, m_font);
    }

    void BeginLink() {
        if (m_link == Link::Found || !m_style.pointer) return; // the first link under the pointer counts
        // Compares with the link's upper left corner; EndLink compares with the other corner once
        // it is known.
        if (m_style.pointer->x < m_at.x || m_style.pointer->y < m_at.y) return;
        m_link = Link::Open;
        // Drops the parts of an earlier link that the pointer missed.
        m_linkParts.clear();
    }

    void EndLink() {
        if (m_link != Link::Open) return;
        // The pointer exists here, as BeginLink opens no link without one. For a link that ends at
        // (60, 20), the pointer may be as far as (60, 34).
        bool inside = m_style.pointer->x <= m_at.x && m_style.pointer->y <= m_at.y + LineStep;
        m_link = inside ? Link::Found : Link::None;
    }

    struct Part {
        Point at;
        std::string_view text;
    };
    // None becomes Open at the start of a link. Its end leads to Found or back to None, and Found
    // is final.
    enum class Link { None, Open, Found };

    const TextPainter& m_painter;
    const MultilineStyle& m_style;
    int m_left;
    Point m_at;
    TextLook m_look;
    FontSlot m_font = FontSlot::Standard;
    Link m_link = Link::None;
    std::vector<Part> m_linkParts;
    MultilineResult m_result{.lines = 1, .link = {}};
};

} // namespace

int TextPainter::Width(std::string_view text, FontSlot font) const {
    int width = 0;
    for (TextWalk walk{text, Codes::Stripped}; auto piece = walk.Next();)
        width += m_fonts->Width(piece->text, font);
    return width;
}

// Returns the longest beginning that fits into the style's width, with the codes in it. With a
// width of 20 and cells of 8, the rest is 12, 4 and then -4, so two characters stay. The pieces
// must be views into `text`, because the result reaches from its start into a piece.
std::string_view TextPainter::Cut(std::string_view text, const TextStyle& style) const {
    int left = style.width;
    for (TextWalk walk{text, style.codes}; auto piece = walk.Next();)
        for (std::size_t at = 0, length = 0; at < piece->text.size(); at += length) {
            length = CharacterLength(piece->text, at);
            left -= m_fonts->Cell(piece->text.substr(at, length), style.font).width;
            if (left < 0) return {text.begin(), piece->text.begin() + static_cast<std::ptrdiff_t>(at)};
        }
    return text;
}

int TextPainter::Draw(Point at, std::string_view text, const TextStyle& style) const {
    // Comes before measuring, so that the shortened text is the one aligned.
    if (style.width > 0) text = Cut(text, style);
    int width = 0; // only needed for aligning and for the background
    if (style.align != Align::Left || style.background)
        width = style.codes == Codes::None ? m_fonts->Width(text, style.font) : Width(text, style.font);
    int left = AlignedX(at.x, width, style.align);
    if (!IsRowShown(m_target, at.y)) return left;

    if (style.background)
        fill_rect(m_target, Rect::at({left, at.y}, {width, m_fonts->Height(style.font)}), *style.background);

    // The look starts anew in each call, so a colour doesn't continue in the next line of
    // DrawLines.
    TextLook look{.colour = style.colour};
    int x = left;
    for (TextWalk walk{text, style.codes}; auto piece = walk.Next();) {
        look.Apply(piece->code, style.codes);
        x += DrawPiece(*this, {x, at.y}, piece->text, look, style.font);
    }
    return left;
}

int TextPainter::DrawLines(Point at, std::string_view text, std::string_view separators, int step,
                           const TextStyle& style) const {
    int lines = 0;
    while (!text.empty()) {
        auto end = std::min(FindOneOf(text, separators), text.size());
        // Empty lines are neither drawn nor counted: with the separator "|", "a||b" puts "b" one
        // step below "a" and returns 2.
        if (end > 0) Draw({at.x, at.y + step * lines++}, text.substr(0, end), style);
        // The last line has no separator behind it, so no more may be removed than is left.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return lines;
}

MultilineResult TextPainter::DrawMultiline(Point at, std::string_view text,
                                           const MultilineStyle& style) const {
    if (text.empty()) return {};
    MultilineDrawing drawing{*this, at, style};
    for (TextWalk walk{text, Codes::Multiline}; auto piece = walk.Next();) drawing.Draw(*piece);
    return drawing.Finish();
}

// Centres each line around at.x and returns where the answer goes, or nothing if no line asks for
// one. If several do, the last counts.
std::optional<Point> TextPainter::DrawPrompt(Point at, std::string_view text) const {
    constexpr int roomForAnswer = 38;
    std::optional<Point> mark;
    // The step is in the loop's head, so that an empty line takes up room too.
    for (; !text.empty(); at.y += LineStep) {
        auto end = FindLineEnd(text);
        std::string line{text.substr(0, end.at)};
        text.remove_prefix(end.next);
        if (line.empty()) continue;

        // The underscore is searched for twice: without the codes to measure the text before it,
        // and in the line itself to blank it out. One at the very start is blanked but asks for
        // nothing.
        auto plain = strip_color_codes(line);
        auto answer = FindOneOf(plain, "_");
        bool asks = answer != plain.npos && answer > 0;
        if (auto blank = FindOneOf(line, "_"); blank != line.npos) line[blank] = ' ';

        int left = at.x - Width(line) / 2 - (asks ? roomForAnswer : 0);
        Draw({left, at.y}, line);
        if (asks) mark = {left + m_fonts->Width(plain.substr(0, answer), FontSlot::Standard), at.y + 1};
    }
    return mark;
}
