/*
 * Shows one page at a time of a box whose pictures, buttons and texts come from two files. SetPage
 * chooses the page and with it the visible buttons; until it is called the page is 0 and Draw does
 * nothing. PlacePage moves the box: buttons get their new positions at once, while pictures and
 * texts add the corner when they are drawn.
 */
#include "Scenes/CInterface.h"

#include "Graphic/Blocks.h"
#include "Graphic/Sprites.h"

namespace {

// DrawPicture treats only Translucent differently; the other two mark the ends of the accepted
// range.
enum DrawKind { Solid = 2, Translucent = 3, Blended = 4 };
enum Show { Hidden, Normal, Darkened, Grey };

} // namespace

CInterface::CInterface(const SceneTools& tools, CGameScene::Files files, OnEveryPage shared)
    : m_ui{tools.ui}, m_images{load_data(tools.images, files.images).value_or(ImgProcess{})},
      m_layout{LoadLayout(tools.images.folder, "CInterfaceData::Load_Script_File", files.layout, m_images)},
      m_buttons{BuildButtons(m_layout, m_images, m_ui, tools.actions)}, m_shared{shared} {}

void CInterface::SetPage(int page) {
    // Choosing the visible page again changes nothing, so its buttons keep their state.
    if (page == 0 || page == m_page) return;
    m_page = page;
    m_buttons.active = true;
    ShowPageButtons();
}

void CInterface::ShowPageButtons() {
    // Cleared first, or Enter and Escape could still press a button of the page before.
    m_buttons.defaultButton = m_buttons.cancelButton = -1;
    for (int i = 0; i < m_buttons.count(); ++i) {
        const auto& button = At(m_layout.buttons, i);
        const bool shown = i < m_shared.buttons || button.page == m_page;
        m_buttons.show_button(i, shown);
        if (!shown) continue;
        if (button.key == Layout::EnterKey) m_buttons.defaultButton = i;
        if (button.key == Layout::EscapeKey) m_buttons.cancelButton = i;
    }
}

void CInterface::PlacePage(Point corner) {
    m_corner = corner;
    for (int i = 0; i < m_buttons.count(); ++i) m_buttons[i].SetPosition(corner + At(m_layout.buttons, i).at);
}

// Changes only the layout. The buttons themselves move at the next PlacePage.
void CInterface::SwapPlaces(int button, int other) {
    auto& buttons = m_layout.buttons;
    std::swap(At(buttons, button).at, At(buttons, other).at);
}

void CInterface::Draw(const Canvas& screen) {
    if (m_page == 0) return;
    for (const auto& element : m_layout.pictures)
        if (element.page == m_page && element.show != Hidden) DrawPicture(screen.Moved(m_corner), element);
    m_buttons.draw(screen);
    // The counter falls with each text, whatever its page: with two shared texts, the first two
    // pass and the rest must belong to this page.
    for (int shared = m_shared.texts; const auto& text : m_layout.texts)
        if (shared-- > 0 || text.page == m_page)
            CStringDrawData{m_ui.texts.GetGameText(text.group, text.index), m_corner + text.at}.DrawMultiLine(
                screen.text());
}

void CInterface::DrawPicture(const Canvas& screen, const Layout::Picture& element) const {
    // Picture numbers count from 1, so 0 means no picture.
    if (element.drawKind < Solid || element.drawKind > Blended || element.picture < 1 ||
        element.picture > m_images.count())
        return;
    const auto& image = m_images.Getdata(element.picture - 1);
    const auto at = screen.OnScreen(element.at);
    const bool darkened = element.show == Darkened, grey = element.show == Grey;
    // A darkened or grey sprite ignores the element's own opacity and uses 255. Further down,
    // pictures that are neither sprites nor blocks with pixels are drawn without darkening or
    // grey.
    if (image.sprite && element.drawKind == Translucent)
        put_rle_sprite_trans(screen.target(), at, *image.sprite, darkened || grey ? 255 : element.alpha,
                             {.grey = grey});
    else if (image.sprite)
        put_rle_sprite(screen.target(), at, *image.sprite,
                       {.grey = grey, .tint = darkened ? Black : Colour{0, 0, 0, 0}});
    else if (!image.pixels || image.kind != ImageKind::Block)
        screen.Picture(element.at, image);
    else if (darkened)
        put_image_16_fade(screen.target(), at, *image.pixels, 0);
    else if (grey)
        put_image_16_grey(screen.target(), at, *image.pixels, 0);
    else
        put_image_16_clamped(screen.target(), at, *image.pixels);
}
