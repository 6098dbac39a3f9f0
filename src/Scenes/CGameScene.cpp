/*
 * Builds a screen from a picture file and a layout file, and draws it. The pictures are loaded
 * first, because the layout and the buttons are made from them. Render works from back to front:
 * background, foreground pictures, buttons, then the two hooks that derived scenes override.
 * Pictures, layout elements and buttons are matched by number, so their order in the files
 * matters.
 */
#include "Scenes/CGameScene.h"

namespace {

constexpr int Background = 0;
constexpr int Foreground = 1;

} // namespace

CGameScene::CGameScene(const SceneTools& tools, Files files)
    : m_ui{tools.ui}, m_images{load_scene(tools.images, files.images).value_or(CImageData{})},
      m_layout{LoadLayout(tools.images.folder, "CGameScene::LoadUIData", files.layout, Group(Foreground))},
      m_buttons{BuildButtons(m_layout, Group(Foreground), m_ui, tools.actions)} {
    for (const auto& text : m_layout.texts)
        m_texts.push_back({Text(text.group, text.index), text.at, Align::Centre});
}

// Button i belongs to entry i of the layout. If several have the same key, the last one gets it;
// if none has, the earlier choice stays.
void CGameScene::Reset() {
    for (int i = 0; i < m_buttons.count(); ++i) {
        m_buttons.show_button(i, true);
        const int key = At(m_layout.buttons, i).key;
        if (key == Layout::EnterKey) m_buttons.defaultButton = i;
        if (key == Layout::EscapeKey) m_buttons.cancelButton = i;
    }
}

void CGameScene::Render(const Canvas& screen) {
    const auto& background = Group(Background);
    for (int i = 0; i < background.count(); ++i)
        screen.Picture(background.Getdata(i).offset, background.Getdata(i));
    // A foreground picture without a layout element isn't drawn here; derived scenes can still
    // draw it themselves.
    for (int i = 0; i < pictureCount(); ++i)
        if (const auto* element = Element(i); element && element->show == 1)
            DrawPicture(screen, Picture(i).offset, i);
    m_buttons.draw(screen);
    DrawPictures(screen);
    DrawTexts(screen);
}

void CGameScene::DrawTexts(const Canvas& screen) {
    for (const auto& text : m_texts) text.DrawMultiLine(screen.text());
}

const ImgProcess& CGameScene::Group(int number) const {
    // Static, because a reference to it is returned.
    static const ImgProcess none;
    return number < m_images.count() ? m_images.Getimgdata(number) : none;
}

int CGameScene::pictureCount() const { return Group(Foreground).count(); }

ImgRecord CGameScene::Picture(int number) const {
    return number >= 0 && number < pictureCount() ? Group(Foreground).Getdata(number) : ImgRecord{};
}

void CGameScene::DrawPicture(const Canvas& screen, Point at, int number) const {
    const auto* element = Element(number);
    DrawImgRecordAlpha(screen.target(), screen.OnScreen(at), Picture(number), element ? element->alpha : 255);
}

const Layout::Picture* CGameScene::Element(int number) const {
    // The layout counts pictures from 1, so picture 0 is looked up as 1.
    const auto found = std::ranges::find(m_layout.pictures, number + 1, &Layout::Picture::picture);
    return found == m_layout.pictures.end() ? nullptr : &*found;
}

void CGameScene::SetButton(int number, bool shown, bool enabled) {
    // Layouts may have fewer buttons than the caller expects.
    if (number >= m_buttons.count()) return;
    if (m_buttons[number].shown != shown) m_buttons.show_button(number, shown);
    m_buttons.enable_button(number, enabled);
}

void CGameScene::SetScrollButtons(const ScrolledList& list, bool shown) {
    constexpr int up = 1, down = 2, thumb = 3;
    SetButton(up, shown, list.first > 0);
    SetButton(down, shown, list.first < list.last);
    SetButton(thumb, shown, list.last > 0);
    // A list that can't scroll has last = 0, which must not become the divisor. With first 3 and
    // last 12 the thumb stands at a quarter of the track.
    if (list.last > 0 && thumb < m_buttons.count())
        m_buttons.set_scroll_pos(thumb, Track::Whole * list.first / list.last);
}
