#include "Help/HelpPage.h"

#include "Support/At.h"

#include <algorithm>

namespace {

// Colours and links continue across line breaks.
class Layout {
public:
    explicit Layout(const CFontMng& fonts) : m_fonts{fonts} {}

    void Add(const TextPiece& piece) {
        switch (piece.code) {
        case 0:
            break;
        case 'U':
        case 'Y':
            m_font = piece.code == 'U' ? FontSlot::Underlined : m_font;
            m_link = static_cast<int>(m_page.links.size());
            m_page.links.emplace_back();
            break;
        case 'u':
        case 'y':
            m_font = piece.code == 'u' ? FontSlot::Standard : m_font;
            m_link = -1;
            break;
        case 'L': // skip the target of the last link
            if (!m_page.links.empty() && m_page.links.back().empty()) m_page.links.back() = piece.text;
            return;
        default: // the newest code counts
            if (const auto old = m_codes.find(piece.code); old != m_codes.npos) m_codes.erase(old, 1);
            m_codes += piece.code;
        }
        AddText(piece.text);
    }

    HelpPage Finish() {
        m_page.lines = m_line + 1;
        for (auto& piece : m_page.pieces) // some links have no target
            if (piece.link >= 0 && At(m_page.links, piece.link).empty()) piece.link = -1;
        return std::move(m_page);
    }

private:
    void AddText(std::string_view text) {
        while (true) {
            const auto end = std::min(text.find_first_of("\t\r\n"), text.size());
            Put(text.substr(0, end));
            if (end == text.size()) return;
            if (text[end] == '\t') {
                Put("    ");
            } else {
                ++m_line;
                m_x = 0;
                if (text.substr(end, 2) == "\r\n") text.remove_prefix(1);
            }
            text.remove_prefix(end + 1);
        }
    }

    void Put(std::string_view text) {
        if (text.empty()) return;
        std::string coded;
        for (const char code : m_codes) coded += {'$', code};
        for (const char c : text) coded += c == '$' ? std::string{"$$"} : std::string{c};
        const int right = m_x + m_fonts.Width(text, m_font);
        m_page.pieces.push_back({m_line, std::exchange(m_x, right), right, std::move(coded), m_font, m_link});
    }

    const CFontMng& m_fonts;
    HelpPage m_page;
    std::string m_codes;
    FontSlot m_font = FontSlot::Standard;
    int m_link = -1, m_line = 0, m_x = 0;
};

} // namespace

HelpPage LayOut(std::string_view text, const CFontMng& fonts) {
    Layout layout{fonts};
    for (TextWalk walk{text, Codes::Multiline}; auto piece = walk.Next();) layout.Add(*piece);
    return layout.Finish();
}

int HelpPage::LinkAt(Point at) const {
    const int line = at.y / LineHeight;
    for (auto piece = std::ranges::lower_bound(pieces, line, {}, &Piece::line);
         piece != pieces.end() && piece->line == line; ++piece)
        if (piece->left <= at.x && at.x < piece->right) return piece->link;
    return -1;
}

void HelpPage::Draw(const Canvas& canvas, int first, int count, int lit) const {
    for (auto piece = std::ranges::lower_bound(pieces, first, {}, &Piece::line);
         piece != pieces.end() && piece->line < first + count; ++piece) {
        const bool shines = piece->link >= 0 && piece->link == lit;
        canvas.Text({piece->left, (piece->line - first) * LineHeight},
                    shines ? strip_color_codes(piece->text) : piece->text,
                    TextStyle{.font = shines ? FontSlot::Underlined : piece->font,
                              .colour = shines ? Argb(0xFFFF0000) : White,
                              .codes = Codes::Multiline});
    }
}
