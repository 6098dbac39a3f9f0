/*
 * Turns cards into texts and pictures. IconOf and PanelOf choose a frame by the card's grade and
 * pass their drawing steps to Drawn, which runs them on a copy of that frame. The texts come from
 * the game's text groups through the small functions above them, so icons, panels and other
 * windows use the same wording. Cards of variant designs take a separate path nearly everywhere,
 * since their level and values aren't shown.
 */
#include "Cards/CardLook.h"

#include "Graphic/SpriteQuads.h"

namespace CardLook {

constexpr auto SignFile = "data\\inter\\CardSystemBtn.dat";

std::vector<ImageFileName> Files() {
    return {{std::string{Frames}, "data\\inter\\CardSystemInter.dat", ImageFile::Interface},
            {std::string{Signs}, SignFile},
            {std::string{Lights}, "data\\inter\\CardSystemEffect.dat"}};
}

// Uses the same group name and file as the entry in Files, so Sign and the button looks work with
// either.
void LoadSigns(Ui& ui) { ui.images.Load(Signs, ImageFile::Grouped, SignFile); }

std::string ToText(const TextDeal& texts, const CardStat& stat) {
    // The text's number is the size of the group here, not the id 255, and the value is left out.
    if (stat.id == CardStat::ByPlace) return texts.GetGameText(Stats, texts.GetGameTextCount(Stats));
    const std::string& pattern = texts.GetGameText(Stats, stat.id);
    if (!stat.percent) return Sprintf(pattern, std::to_string(stat.value));
    // Whole per cents have no decimals: 300 becomes 3, and 250 becomes 2.5.
    return Sprintf(pattern, stat.value % 100 == 0 ? std::to_string(stat.value / 100)
                                                  : Sprintf("%.1f", stat.value / 100.0));
}

std::string StatText(const TextDeal& texts, const CardDesign& design, int enhancement) {
    const auto stats = design.StatsAt(enhancement);
    if (stats.empty()) return {};
    // Only the first statistic is shown. The check for an empty list must come first, because
    // front() needs an element.
    return ToText(texts, design.isVariant() ? CardStat{.id = CardStat::ByPlace} : stats.front());
}

std::string SeriesName(const TextDeal& texts, const CardDesign& design) {
    return texts.GetGameText(Series, CardCode::SeriesOf(design.code));
}

std::string Title(const TextDeal& texts, const CardDesign& design) {
    const std::string& colour = texts.GetGameText(Words, CardCode::ColourOf(design.code));
    // A variant shows only the text for colour 0; other designs show the series with the colour in
    // brackets.
    return "$P$9" + (design.isVariant() ? colour : SeriesName(texts, design) + "(" + colour + ")");
}

std::string LevelText(const CardDesign& design) {
    return design.isVariant() ? "?" : std::to_string(design.level);
}

namespace {

// Draws the card's frame and its texts into a picture, because slots and dragging only support pictures.
template <typename Writes>
SlotContent Drawn(const GameTools& game, const Card& card, int frame, Writes write) {
    SlotContent content{
        .id = card.serial,
        .icon = game.ui.Picture(Frame(frame)),
        .name = card.design->name + "(" + SeriesName(game.ui.texts, *card.design) + ")",
    };
    // Without pixels to draw on, the slot gets the plain frame and still has its id and name.
    if (content.icon.kind != ImageKind::Block || !content.icon.pixels) return content;
    // Drawing goes to a copy, otherwise this card's texts would stay on the frame that other cards
    // use too.
    const auto pixels = std::make_shared<PixelBuffer>(*content.icon.pixels);
    write(Canvas{RenderTarget{*pixels}, game.fonts});
    content.icon.pixels = pixels;
    return content;
}

} // namespace

SlotContent IconOf(const GameTools& game, const Card& card) {
    constexpr int red = 0, blue = 3, variant = 21; // index of the first frame of each
    const CardDesign& design = *card.design;
    // Each kind has three frames in the order of CardGrade. A level 5 card of colour 1 gets frame
    // 0 + 1, and a level 8 card of colour 2 gets frame 3 + 2.
    const int first = design.isVariant() ? variant : CardCode::ColourOf(design.code) == 1 ? red : blue;
    const int grade = static_cast<int>(GradeOf(design.level));
    return Drawn(game, card, first + grade, [&](const Canvas& canvas) {
        canvas.Text({18, 21}, "$0" + LevelText(design), Align::Centre);
        canvas.Text({26, 4}, Sprintf("$F+%d", card.enhancement), Align::Centre);
    });
}

SlotContent PanelOf(const GameTools& game, const Card& card) {
    // Panels have one frame per grade, 6 to 8, whatever the colour.
    constexpr int first = 6, ornament = 189;
    const CardDesign& design = *card.design;
    const TextDeal& texts = game.ui.texts;
    return Drawn(game, card, first + static_cast<int>(GradeOf(design.level)), [&](const Canvas& canvas) {
        DrawBeast(game, canvas.target(), {70, 90}, design.picture, 57);
        canvas.Picture({94, 80}, game.ui.Picture(Sign(ornament)));
        canvas.Text({72, 3}, Title(texts, design), Align::Centre);
        canvas.Text({70, 110}, "$P$9" + LevelText(design), Align::Centre);
        canvas.Text({70, 150}, StatText(texts, design, card.enhancement), Align::Centre);
        canvas.Text({70, 170}, "$P$9" + design.name, Align::Centre);
        canvas.Text({109, 92}, Sprintf("$P$9%d", card.enhancement), Align::Centre);
    });
}

void DrawBeast(const GameTools& game, const RenderTarget& target, Point at, int picture, int side) {
    constexpr int toViewer = 4;
    const auto linked = game.world.data.npcs.GetNpcInfoLinkedId(static_cast<std::uint32_t>(picture));
    // A linked number replaces the design's own picture; 0 means that there is no link.
    const int image = linked != 0 ? static_cast<int>(linked) : picture;
    if (image <= 0) return;
    const auto set = Newest(game.world.sprites.get_npc_image(image));
    // Without a loaded image nothing is drawn, and the rest of the panel still appears.
    if (!set || set->actions.empty()) return;
    const ImgRecord& beast = set->actions.front().Frame(toViewer, 0);
    if (beast.sprite) draw_sprite_fit(target, at, *beast.sprite, side);
}

} // namespace CardLook
