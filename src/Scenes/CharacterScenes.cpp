/*
 * Draws the screen for picking one of the player's three characters and the screen for making a
 * new one. Both read the shared LoginData afresh on each draw and change nothing in it. On the
 * selection screen Update moves the brightness of the slots and sets the buttons again, and the
 * draw methods use the result, so a new selection or a deletion shows without a notification. The
 * static slot functions give callers the same areas that the pictures are drawn in.
 */
#include "Scenes/CharacterScenes.h"

#include "Graphic/Quads.h"
#include "Scenes/LoginFlow.h"

namespace {

constexpr std::array<int, 3> SlotLeft = {45, 295, 547};
constexpr std::array<int, 3> SlotTextLeft = {86, 337, 588};
constexpr int SlotTop = 64;
constexpr Size SlotSize{200, 400};

// Groups of texts.
enum Texts {
    DeletionTimes = 131,
    Advice = 159, // a group for each line
    Level = 166,
    Name,
    Genders,
    Looks,
    Kinds,
    ButtonLabels = 552
};

// The values are the buttons' numbers in the scene's layout, so their order has to match the
// layout file.
enum Button { New, Start, Leave, Delete, Restore };
struct Label {
    int button;
    int text;
};
constexpr Label Labels[] = {{New, 3}, {Start, 8}, {Leave, 4}, {Delete, 5}, {Restore, 6}};

constexpr int Dim = 127;
constexpr int Bright = 255;
// The way from Dim to Bright is 128, so a newly selected slot takes 16 frames to light up.
constexpr int BrightnessStep = 8; // per frame

Colour Tint(int level, int alpha) {
    const auto light = static_cast<std::uint8_t>(level);
    return {light, light, light, static_cast<std::uint8_t>(alpha)};
}

ImgRecord Greyed(const ImgRecord& picture) {
    if (!picture.pixels || picture.kind == ImageKind::Block) return {};
    // Works on a copy, because the pixel buffer is shared with the coloured picture.
    auto pixels = std::make_shared<PixelBuffer>(*picture.pixels);
    for (int y = 0; y < picture.size.height; ++y)
        for (auto& pixel : pixels->row<std::uint32_t>(y)) {
            const auto grey = ((pixel >> 16 & 0xFF) + (pixel >> 8 & 0xFF) + (pixel & 0xFF)) / 3;
            // Keeps the alpha byte and puts the average into the three colour bytes: 30, 60 and 90
            // give 60, which is 0x3C3C3C.
            pixel = (pixel & 0xFF000000) | grey * 0x010101;
        }
    auto grey = picture;
    grey.pixels = std::move(pixels);
    return grey;
}

} // namespace

CSelectHeroScene::CSelectHeroScene(const SceneTools& tools, LoginData& data)
    : CGameScene{tools, {"data\\inter\\Loading008.dat", "data\\inter\\SelHeroUIData.dat"}}, m_data{data} {
    m_brightness.fill(Dim);
    // The character selected at the start is bright at once instead of fading in.
    At(m_brightness, data.selected) = Bright;
}

Rect CSelectHeroScene::SlotArea(int slot) { return Rect::at({At(SlotLeft, slot), SlotTop}, SlotSize); }

std::optional<int> CSelectHeroScene::PickSlotAt(const LoginData& data, Point at) {
    for (int slot = 0; slot < 3; ++slot)
        if (SlotArea(slot).contains(at) && !At(data.slots, slot).empty()) return slot;
    return {};
}

void CSelectHeroScene::Reset() {
    CGameScene::Reset();
    SetButtons();
}

void CSelectHeroScene::Update() {
    for (int slot = 0; slot < 3; ++slot) {
        int& light = At(m_brightness, slot);
        // The clamps also make the selected slot reach Bright exactly, which DrawPictures tests
        // for.
        light = slot == m_data.selected ? std::min(light + BrightnessStep, Bright)
                                        : std::max(light - BrightnessStep, Dim);
    }
    SetButtons();
}

void CSelectHeroScene::SetButtons() {
    const auto& hero = m_data.hero();
    const bool free = !m_data.entering;
    // Delete and Restore take turns: a character waiting for deletion shows Restore, while any
    // other, and an empty slot, shows Delete. For an empty slot Delete stays disabled, as both
    // leaves and stays are false.
    const bool leaves = !hero.empty() && hero.deletion_wait > 0;
    const bool stays = !hero.empty() && !leaves;
    SetButton(New, true, free && std::ranges::any_of(m_data.slots, &CharacterSlot::empty));
    SetButton(Start, true, free && stays);
    SetButton(Leave, true, free);
    // While a deletion request is on its way, neither Delete nor Restore can be pressed, so no
    // second request overtakes the first.
    const bool waits = m_data.deletion.IsOnItsWay(m_ui.clock.GetElapsedMs());
    SetButton(Delete, !leaves, free && stays && !waits);
    SetButton(Restore, leaves, leaves && !waits);
}

const ImgRecord& CSelectHeroScene::GreyPicture(int number) {
    auto& grey = m_grey[number];
    // Made at the first use and kept by picture number. An empty result is tried again at the next
    // call.
    if (grey.empty()) grey = Greyed(Picture(number));
    return grey;
}

void CSelectHeroScene::DrawPictures(const Canvas& screen) {
    for (int slot = 0; slot < 3; ++slot) {
        const auto& hero = At(m_data.slots, slot);
        if (hero.empty()) continue;
        const int picture = slot_image_number(hero);
        const int light = At(m_brightness, slot);
        const auto at = SlotArea(slot).origin();
        if (hero.deletion_wait > 0)
            draw_image32_quad(screen.target(), screen.OnScreen(at), GreyPicture(picture),
                              {.colour = Tint(light, 255)});
        else if (light == Bright)
            DrawPicture(screen, at, picture);
        else
            draw_image32_quad(screen.target(), screen.OnScreen(at), Picture(picture),
                              {.colour = Tint(light, light)});
    }
}

void CSelectHeroScene::DrawLabels(const Canvas& screen) {
    for (auto [number, text] : Labels) {
        // A layout may hold fewer buttons than there are labels, so the number is checked before
        // it is used as an index.
        if (number >= buttons().count() || !buttons()[number].usedAndShown()) continue;
        const auto& button = buttons()[number];
        auto label = Text(ButtonLabels, text);
        // The label's own colour codes go first, or they would override the one put in front.
        if (button.state == ButtonState::Disabled) label = "$2" + strip_color_codes(label);
        screen.Text({button.at.x + button.size.width / 2, button.at.y + 7}, label, Align::Centre);
    }
}

void CSelectHeroScene::DrawTexts(const Canvas& screen) {
    DrawLabels(screen);
    for (std::size_t slot = 0; slot < m_data.slots.size(); ++slot) {
        const auto& hero = m_data.slots[slot];
        if (hero.empty()) continue;
        const int left = SlotTextLeft[slot];
        screen.Text({left + 70, 40}, Sprintf(Text(Level, 0), hero.level));
        screen.Text({left, 472}, Sprintf(Text(Name, 0), hero.name));
        const int wait = hero.deletion_wait;
        // The wait is in hours, and the texts go by whole days: 24 and 47 give text 0, 48 gives 1,
        // 72 gives 2. Without the test for less than 25, a wait under 24 hours would give -1.
        if (wait > 0 && wait <= CharacterSlot::MarkedForDeletion)
            screen.Text({left + 70, 444}, Text(DeletionTimes, wait < 25 ? 0 : wait / 24 - 1), Align::Centre);
    }
}

CMakeHeroScene::CMakeHeroScene(const SceneTools& tools, LoginData& data)
    : CGameScene{tools, {"data\\inter\\Loading009.dat", "data\\inter\\MakeHeroUIData.dat"}}, m_data{data} {}

void CMakeHeroScene::DrawPictures(const Canvas& screen) {
    constexpr int firstPicture = 11;
    const auto& choice = m_data.choice;
    // Each gender has four pictures in a row, one for each kind: gender 1 with kind 2 is picture
    // 11 + 4 + 2 = 17. A kind above 3 would run into the next gender's pictures.
    DrawPicture(screen, CSelectHeroScene::SlotArea(0).origin() - Point{3, 0},
                firstPicture + choice.gender * 4 + choice.kind);
}

void CMakeHeroScene::DrawTexts(const Canvas& screen) {
    CGameScene::DrawTexts(screen);
    for (int line = 0; line < 6; ++line)
        screen.Text({397, 235 + 14 * line}, Text(Advice + line, 0), Align::Centre);
    screen.Text({430, 347}, Text(Genders, m_data.choice.gender), Align::Centre);
    screen.Text({430, 372}, Text(Looks, m_data.choice.look), Align::Centre);
    screen.Text({430, 397}, Text(Kinds, m_data.choice.kind), Align::Centre);
    // Colour codes are switched off so that the name appears exactly as typed.
    screen.Text({141, 473}, m_ui.edits[LoginEdit::HeroName].text(),
                TextStyle{.align = Align::Centre, .codes = Codes::None});
}
