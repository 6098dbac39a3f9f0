/*
 * Shows the anvil's window and turns the state of Evolution into slots, texts and pictures. It
 * keeps no copy of that state: texts, button and fire ask m_evolution, and the scrolled list
 * adapts its length while drawing. In return the window reports its opening and closing, and both
 * lead to End, which gives back what lies on the anvil and in the slots.
 */
#include "Evolution/UxEvolutionEquip.h"

#include "Evolution/Evolution.h"
#include "Graphic/TextCodes.h"
#include "Interface/Ui.h"

namespace {

constexpr int Words = 498, Usual = 463;
constexpr TextId FirstTitle{Words, 0}, SecondTitle{Words, 1}, LayItemHint{Words, 6}, ReadyWord{Words, 7},
    SomethingMissing{Words, 8};
constexpr TextId MaterialsWord{Words, 2}, NeedsHeading{Words, 3}, GivenHeading{Words, 4}, ApplyWord{Usual, 7},
    ConfirmWord{Usual, 8};
constexpr std::string_view Textures = "texture";
// Flame and Cloud are the first pictures of a row: the hammer adds 0 to 3, so the flames end at
// 119, and the ten clouds run from 120 to 129.
enum Texture { Glow = 99, Flame = 116, Cloud = 120 };

} // namespace

UxEvolutionEquip::UxEvolutionEquip(Ui& ui, const GameTools& game, Evolution& evolution)
    : window{ui,
             {.id = Id,
              .images = {{"EvolutionEquip", "data\\inter\\EvolutionEquip.dat"},
                         {std::string{Textures}, "data\\ext\\texture.dat", ImageFile::List}},
              .background = {"EvolutionEquip"},
              .at = {0, 140}}},
      m_evolution{evolution} {
    AddSlots(game);
    // Button 1147 is enabled by the same two conditions that Evolve checks again itself. Both 1136
    // and 1148 just hide the window.
    Buttons({
        {1136, {268, 1}, CloseButton, [this] { Hide(); }},
        {1147,
         {35, 423},
         {"CommonUIBtn", 9, {0, 1, 2, 3}},
         [this] { m_evolution.Evolve(); },
         {.enabled = [this] { return m_evolution.fire() == Evolution::Fire::Out && m_evolution.ready(); }}},
        {1148, {151, 423}, {"CommonUIBtn", 9, {0, 1, 2, 3}}, [this] { Hide(); }},
    });
    Pictures({{{"CommonUIBtn", 10, 0}, {21, 157}}});
    Scroll(m_lines, {{1139, 1140, 1141}, {262, 208}, {262, 308}});
    AddTexts();
}

void UxEvolutionEquip::AddSlots(const GameTools& game) {
    auto anvil = game.moves.SlotsOf(m_evolution.anvil(), {.at = {128, 53}});
    // The count has to match the places that Evolution borrows for materials. With a step of 38
    // the last slot begins at 203.
    auto slots = game.moves.SlotsOf(
        m_evolution.slots(), {.at = {51, 370}, .options = {.count = 5, .step = {38, 0}, .columns = 5}});
    anvil.size = slots.size = {32, 32};
    Slots(std::move(anvil));
    Slots(std::move(slots));
}

void UxEvolutionEquip::AddTexts() {
    // The result is already set when the glow or the clouds begin. Without this condition the
    // outcome could be read before the pictures have ended.
    const auto idle = [this] { return m_evolution.fire() == Evolution::Fire::Out; };
    Texts({
        {[this] { return Text(mode() == Evolution::Second ? SecondTitle : FirstTitle); },
         {142, 19},
         Align::Centre},
        {[this] { return m_evolution.target().name; }, {146, 95}, Align::Centre},
        {[this] { return LevelText(); }, {146, 112}, Align::Centre, "", {.when = idle}},
        {[this] { return ResultText(); }, {181, 112}, Align::Centre, "", {.when = idle}},
        {[this] {
             return Text(m_evolution.target().empty() ? LayItemHint
                         : m_evolution.ready()        ? ReadyWord
                                                      : SomethingMissing);
         },
         {146, 130},
         Align::Centre,
         "",
         {.when = idle}},
        {MaterialsWord, {62, 164}, Align::Centre},
        {NeedsHeading, {146, 190}, Align::Centre},
        {[this](int row) { return LineText(m_lines.first + row); },
         {19, 213},
         Align::Left,
         "",
         {.count = 5, .step = {0, 22}}},
        {GivenHeading, {146, 347}, Align::Centre},
        {ApplyWord, {87, 428}, Align::Centre},
        {ConfirmWord, {203, 428}, Align::Centre},
    });
}

// Line 0 is the money, the others are materials.
std::string UxEvolutionEquip::LineText(int line) const {
    constexpr int price = 31;
    const auto cost = m_evolution.cost();
    if (line == 0)
        return cost && *cost >= 0 ? Text(Usual, price) + " : " + Money(static_cast<std::uint64_t>(*cost))
                                  : "";
    const auto& materials = m_evolution.materials();
    const auto number = static_cast<std::size_t>(line - 1);
    if (number >= materials.size()) return {};
    // Bound by position, so this depends on the order of Material's fields.
    const auto& [serial, called, needed] = materials[number];
    return Sprintf("%s : %d / %d", called, m_evolution.Held(serial), needed);
}

std::string UxEvolutionEquip::LevelText() const {
    constexpr int level = 18;
    const int result = m_evolution.result();
    if (result == Evolution::Gone || (result == Evolution::None && m_evolution.target().empty())) return {};
    // The level is the one from before the fire, so the result is added here: 7 is shown as 6
    // after a fall. The anvil is empty by then, but the line stays until the result is cleared.
    const int change = result == Evolution::Risen ? 1 : result == Evolution::Fallen ? -1 : 0;
    return Sprintf("%s %d %s", mode() == Evolution::Second ? "$P$5" : "$P$7", m_evolution.level() + change,
                   Text(Words, level));
}

std::string UxEvolutionEquip::ResultText() const {
    constexpr int firstResult = 11;
    const int result = m_evolution.result();
    if (result == Evolution::None || result == Evolution::Gone) return {};
    return Text(Words, firstResult + result);
}

void UxEvolutionEquip::OnOpen(int) { m_evolution.Begin(); }

void UxEvolutionEquip::OnClose() {
    m_lines.MoveTo(0);
    m_evolution.End();
}

void UxEvolutionEquip::DrawContent(const Canvas&) {
    const int lines = 1 + static_cast<int>(m_evolution.materials().size());
    // Materials arrive one packet at a time, so the length is compared at each drawing. Without
    // this return the list would jump to the top every time and couldn't be scrolled.
    if (lines == m_lines.count) return;
    m_lines.SetCount(lines);
    m_lines.MoveTo(0);
}

void UxEvolutionEquip::DrawFire(const Canvas& canvas) const {
    using Fire = Evolution::Fire;
    const auto passed = m_evolution.burning();
    const auto draw = [&](Point at, int texture, float scale, int alpha) {
        const ImgRecord picture = m_ui.Picture({Textures, 0, texture});
        DrawImgRecordAlpha(canvas.target(), canvas.OnScreen(at), picture, alpha, {scale, scale});
    };
    switch (m_evolution.fire()) {
    case Fire::Burns:
    case Fire::Decides: {
        // The remainder matters for Decides, which can last longer than the 1540 ms of one round;
        // the hammer then starts over. Its blows are heard only in Burns.
        const std::size_t flame = passed / Evolution::FlameTime % Evolution::Hammer.size();
        return draw({130, 28}, Flame + Evolution::Hammer[flame], 1, 255);
    }
    case Fire::Shows: {
        if (!m_evolution.succeeded())
            return draw({84, 5}, Cloud + static_cast<int>(passed / Evolution::SmokeTime) % Evolution::Clouds,
                        1.5f, 255);
        // The glow grows from its middle and fades.
        const float scale = 0.5f + 0.1f * static_cast<float>(passed) / Evolution::GlowTime;
        const Size size = m_ui.Picture({Textures, 0, Glow}).size;
        const Point middle{146, 69};
        const Point corner{static_cast<int>(static_cast<float>(size.width) * scale / 2),
                           static_cast<int>(static_cast<float>(size.height) * scale / 2)};
        // At first the scale is 0.5 and the alpha 382 - 127 = 255; after 250 ms they are 1 and
        // 127, after 500 ms 1.5 and 0, just when Burn ends this stage. The clamp catches a frame
        // that comes later. Subtracting half the scaled size keeps the middle in place.
        return draw(middle - corner, Glow, scale, std::clamp(382 - static_cast<int>(255 * scale), 0, 255));
    }
    case Fire::Out:
        return;
    }
}
