/*
 * Shows a message in its own window and waits for the player's answer. The constructor breaks the
 * text into lines and fixes the size, Draw paints everything into a picture, and Handle turns an
 * input event into an answer or a new choice. ShowMessageBox ties them together: it draws, opens a
 * window of the picture's size, then presents, waits and redraws until Handle returns an answer.
 * Drawing and mouse hits share ButtonArea, so a button is always hit where it is seen.
 */
#include "Framework/MessageBox.h"

#include "Graphic/Quads.h"
#include "Graphic/Text.h"
#include "Interface/TextLines.h"
#include "Platform/System.h"
#include "Support/At.h"
#include "Support/TextCode.h"

#include <cstdio>

namespace {

constexpr int LetterHeight = 16;
constexpr int LineStep = 22;
constexpr int MostColumns = 64; // columns have the width of a letter
constexpr int Margin = 24;
constexpr int Stripe = 6; // width of the stripe at the left edge, which is red for errors
constexpr Size Button{96, 30};
constexpr int ButtonStep = Button.width + 12;

constexpr Colour Paper = Argb(0xFFF4F1EA), InkColour = Argb(0xFF2A2622), Quiet = Argb(0xFFDDD7CA);
constexpr Colour Red = Argb(0xFFB03A2E), Blue = Argb(0xFF35608A);

// The order matters twice: buttons stand in it from left to right, and the last entry is what
// Escape, closing and a missing display return. The first one is chosen at the start.
std::vector<BoxAnswer> AnswersOf(BoxKind kind) {
    switch (kind) {
    case BoxKind::YesNo:
        return {BoxAnswer::Yes, BoxAnswer::No};
    case BoxKind::OkCancel:
        return {BoxAnswer::Ok, BoxAnswer::Cancel};
    case BoxKind::Information:
    case BoxKind::Error:
        break;
    }
    return {BoxAnswer::Ok};
}

const char* LabelOf(BoxAnswer answer) {
    // Indexed by the value of BoxAnswer, so the labels must keep the order of that enum.
    constexpr const char* labels[] = {"OK", "Yes", "No", "Cancel"};
    return At(labels, answer);
}

void Fill(const RenderTarget& target, Rect area, Colour colour) {
    draw_solid_quad(target, Box::at(area.origin(), area.size()), colour);
}

} // namespace

MessageBox::MessageBox(CFontMng& fonts, BoxKind kind, const std::string& textUtf8)
    : m_fonts{fonts}, m_kind{kind}, m_answers{AnswersOf(kind)} {
    const auto text = FromUtf8(textUtf8);
    int width = ButtonStep * count();
    for (const auto [first, last] : BreakLines(text, MostColumns)) {
        m_lines.push_back(text.substr(first, last - first));
        width = std::max(width, fonts.Width(m_lines.back(), FontSlot::Standard));
    }
    // One short line and one button give 240 + 6 + 48 = 294 by 22 + 30 + 72 = 124 pixels. The
    // three margins in the height lie above the text, between text and buttons, and below the
    // buttons.
    m_size = {std::max(width, 240) + Stripe + 2 * Margin,
              static_cast<int>(m_lines.size()) * LineStep + Button.height + 3 * Margin};
}

Rect MessageBox::ButtonArea(int button) const {
    // Counts from the right edge, so the last button touches the margin. In a box 294 wide with
    // two buttons, button 1 starts at 294 - 24 - 96 = 174 and button 0 starts 108 further left, at
    // 66.
    return Rect::at({m_size.width - Margin - Button.width - ButtonStep * (count() - 1 - button),
                     m_size.height - Margin - Button.height},
                    Button);
}

int MessageBox::ButtonAt(Point at) const {
    for (int i = 0; i < count(); ++i)
        if (ButtonArea(i).contains(at)) return i;
    return -1;
}

PixelBuffer MessageBox::Draw() const {
    PixelBuffer picture{m_size, PixelDepth::Rgb888};
    const RenderTarget target{picture, picture.bounds()};
    const TextPainter text{m_fonts, target};
    const auto accent = m_kind == BoxKind::Error ? Red : Blue;
    Fill(target, picture.bounds(), Paper);
    Fill(target, {0, 0, Stripe, m_size.height}, accent);
    Point at{Stripe + Margin, Margin};
    for (const auto& line : m_lines) {
        text.Draw(at, line, {.colour = InkColour, .codes = Codes::None});
        at.y += LineStep;
    }
    for (int i = 0; i < count(); ++i) {
        const auto area = ButtonArea(i);
        const bool chosen = i == m_chosen;
        Fill(target, area, chosen ? accent : Quiet);
        text.Draw({(area.left + area.right) / 2, area.top + (Button.height - LetterHeight) / 2},
                  LabelOf(At(m_answers, i)),
                  {.align = Align::Centre, .colour = chosen ? White : InkColour, .codes = Codes::None});
    }
    return picture;
}

std::optional<BoxAnswer> MessageBox::Handle(const InputEvent& event) {
    const auto answer = [&] { return At(m_answers, m_chosen); };
    if (std::holds_alternative<CloseEvent>(event)) return m_answers.back();
    // Repeats are ignored, so a key that is held down can't answer or run through the buttons.
    if (const auto* key = std::get_if<KeyEvent>(&event); key && key->pressed && !key->repeated) {
        if (key->key == Key::Escape) return m_answers.back();
        if (key->key == Key::Enter || key->key == Key::Space) return answer();
        if (key->key == Key::Left) m_chosen = std::max(m_chosen - 1, 0);
        if (key->key == Key::Right) m_chosen = std::min(m_chosen + 1, count() - 1);
        if (key->key == Key::Tab) m_chosen = (m_chosen + 1) % count();
    } else if (const auto* move = std::get_if<MouseMoveEvent>(&event)) {
        if (const int button = ButtonAt(move->at); button >= 0) m_chosen = button;
    } else if (const auto* mouse = std::get_if<MouseButtonEvent>(&event);
               mouse && mouse->button == MouseButton::Left) {
        const int button = ButtonAt(mouse->at);
        if (button >= 0) m_chosen = button;
        // A click counts only if press and release hit the same button; letting go elsewhere
        // cancels it.
        if (!mouse->pressed && button >= 0 && button == m_pressed) return answer();
        m_pressed = mouse->pressed ? button : -1;
    }
    return {};
}

BoxAnswer ShowMessageBox(BoxKind kind, const std::string& captionUtf8, const std::string& textUtf8) {
    FontOptions options;
    At(options.sizes, FontSlot::Standard) = LetterHeight;
    CFontMng fonts{options};
    MessageBox box{fonts, kind, textUtf8};
    // Drawn before the window exists, because the window takes its size from the picture.
    auto picture = box.Draw();
    std::string error;
    const auto display =
        HasScreen() ? OpenDisplay({.title = captionUtf8, .size = picture.size()}, error) : nullptr;
    if (!display || !HasScreen()) {
        std::fprintf(stderr, "%s: %s\n", captionUtf8.c_str(), textUtf8.c_str());
        return AnswersOf(kind).back();
    }
    for (;;) {
        display->Present(picture);
        constexpr int oftenEnough = 100; // milliseconds after which a window that was covered is drawn again
        const auto event = display->NextEvent(oftenEnough);
        // After a timeout the same picture is presented again; only an event can change what the
        // box shows.
        if (!event) continue;
        if (const auto answer = box.Handle(*event)) return *answer;
        picture = box.Draw();
    }
}
