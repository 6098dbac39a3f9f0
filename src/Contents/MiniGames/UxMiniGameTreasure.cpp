/*
 * Shows a game of boxes whose state lives in Boxes: this window reads its phase, age, progress and
 * pick, and sends back the chosen box. The constructor sets up buttons, texts and the list of
 * prizes, all with conditions that follow the game. For the moving part, DrawContent shows either
 * the lid or the boxes, and DrawBox asks PlaceOf where a box is in the present phase.
 */
#include "MiniGames/UxMiniGameTreasure.h"

#include "MiniGames/Shine.h"
#include "Support/At.h"

namespace {

constexpr std::string_view Set = "TreasureRcKey";
constexpr Point First{55, 64}, Step{118, 75};
constexpr int Words = 507;
constexpr TextId PossiblePrizes{Words, 2}, PrizesTitle{504, 2};

using enum Boxes::Phase;

} // namespace

UxMiniGameTreasure::UxMiniGameTreasure(Ui& ui, MiniGames& hall, Boxes& game)
    : HallWindow{ui,
                 hall,
                 {.id = Id,
                  .images = HallLook::Files(game.pictures),
                  .background = {Set, 0, 7},
                  .at = {53, 79}}},
      m_game{game}, m_portraits{hall.tools().world}, m_box{ui.Picture({Set, 0, 1}).size} {
    // The click areas stay at the resting places while PlaceOf moves the pictures, which is
    // harmless because a box can be picked only in the phase Picking. DrawBox finds the button of
    // a box as 1170 plus its number, so these numbers must stay in one run.
    Buttons({
        {1170,
         First,
         Area(m_box.width, m_box.height),
         [&game](int box) { game.Pick(box); },
         {.count = Boxes::Count,
          .step = Step,
          .columns = Boxes::InRow,
          .enabled = [&game] { return game.phase() == Boxes::Phase::Picking && !game.picked(); }}},
        {1188,
         {576, 2},
         {Set, 0, {8, 9, 10, 11}},
         [&hall] { hall.OpenBonus(); },
         {.when = [&hall] { return hall.bonus() == MiniGames::WholeBonus; },
          .enabled = [&hall] { return hall.MayOpenBonus(); }}},
    });
    AddBonusGauge({Set, 0, 12}, {53, 9});
    Texts({
        {[this] { return Status(); }, {215, 44}, Align::Centre},
        {PossiblePrizes, {555, 40}, Align::Centre},
        {PrizesTitle, {610, 8}, Align::Centre},
    });
    AddThings();
}

void UxMiniGameTreasure::AddThings() {
    constexpr Point first{437, 67}, step{80, 78};
    constexpr int side = 72, columns = 3, rows = 3;
    // The grid has nine fixed places but the game may offer fewer things. This test hides the
    // places beyond the end of the list.
    const auto isThere = [this](int number) {
        return static_cast<std::size_t>(number) < m_game.things().size();
    };
    const auto thing = [this](int number) -> const Boxes::Thing& { return At(m_game.things(), number); };
    const RowOptions places{.count = columns * rows, .step = step, .columns = columns, .when = isThere};
    auto pictures = places, frames = places;
    pictures.fit = {side, side};
    frames.when = [this, isThere, thing](int number) {
        // The test for the place comes before thing(number), so the list isn't asked for an entry
        // it lacks. Addresses are compared, not items: found() has to point into things(), and of
        // two equal prizes only the one that was won gets the frame.
        return m_game.phase() == Over && isThere(number) && &thing(number) == m_game.found();
    };
    Pictures({{[this, thing](int number) { return m_portraits.Get(thing(number).item); }, first, pictures},
              {[](int) {
                   return PictureId{Set, 0, 13};
               },
               first - Point{3, 3}, frames}});
    HoverTexts({{Rect::at(first, {70, 70}), [thing](int number) { return thing(number).name; }, places}});
}

std::string UxMiniGameTreasure::Status() const {
    if (!m_hall.runs()) return Text(Words, 3, m_game.price());
    // Phases are compared by their order in Boxes::Phase, so moving one across Opening changes the
    // text shown for it.
    return Text(Words, m_game.phase() < Opening ? 0 : 1);
}

// The boxes gather behind the middle one, shake, and separate again.
Point UxMiniGameTreasure::PlaceOf(int box) const {
    const Point home = First + RowOptions{.step = Step, .columns = Boxes::InRow}.Steps(box);
    // The way from the resting place to the middle of the grid. For box 0 it is {118, 75}, and at
    // half the progress part() gives {59, 37}, as fractions are cut off.
    const Point way = First + Step - home;
    const auto part = [way](float share) {
        return Point{static_cast<int>(static_cast<float>(way.x) * share),
                     static_cast<int>(static_cast<float>(way.y) * share)};
    };
    // Jumps between far and 0 whenever the age has grown by 20: ages 0 to 19 are shifted, 20 to 39
    // are not.
    const auto shake = [this](int far) { return Point{m_game.age() / 20 % 2 == 0 ? far : 0, 0}; };
    switch (m_game.phase()) {
    case Gathering:
        return home + part(m_game.progress());
    case Together:
        return home + way;
    case Shaking:
        return home + way + shake(8);
    case Parting:
        return home + part(1 - m_game.progress());
    case Opening:
        // Without a pick, picked() is empty and equals no box number, so nothing shakes.
        return m_game.picked() == box ? home + shake(4) : home;
    default:
        return home;
    }
}

void UxMiniGameTreasure::DrawContent(const Canvas& canvas) {
    if (m_game.phase() == Lid) {
        constexpr int lids = 15;
        constexpr std::array<std::pair<int, int>, 9> frames = {
            {{50, 0}, {60, 1}, {70, 2}, {80, 3}, {1000, 4}, {50, 3}, {40, 2}, {30, 1}, {20, 0}}};
        int age = static_cast<int>(m_game.age()), lid = 0;
        // Takes the duration of each frame off the age until it turns negative. Age 120 leaves 70,
        // then 10, then -60, which selects lid 2 and so picture 17. From 1400, the sum of all
        // durations, the last frame stays.
        for (const auto& [time, picture] : frames) {
            lid = picture;
            if ((age -= time) < 0) break;
        }
        return canvas.Picture({60, 130}, m_ui.Picture({Set, 0, lids + lid}));
    }
    // The picked box is drawn last, so that it and its shine lie above its neighbours.
    for (int box = 0; box < Boxes::Count; ++box)
        if (box != m_game.picked()) DrawBox(canvas, box);
    if (m_game.picked()) DrawBox(canvas, *m_game.picked());
}

void UxMiniGameTreasure::DrawBox(const Canvas& canvas, int box) {
    constexpr Point inside{23, 7};
    const Point at = PlaceOf(box);
    const bool isOpen = m_game.IsOpen(box);
    const bool isPointed = Button(1170 + box).state == ButtonState::Hover;
    // Both kinds of box have three pictures in the order closed, pointed at, open. An open box
    // from the chest is 4 + 2 = 6.
    const int first = m_game.fromChest() ? 4 : 1;
    canvas.Picture(at, m_ui.Picture({Set, 0, first + (isOpen ? 2 : isPointed ? 1 : 0)}));
    if (!isOpen) return;

    const auto& things = m_game.things();
    const auto number = static_cast<std::size_t>(box);
    const bool isShown = m_game.phase() == Open && number < things.size();
    // After a pick an open box shows what was found. Without one, box n shows entry n of the list
    // once the phase is Open, and boxes past the end of the list stay empty.
    const Boxes::Thing* thing = m_game.picked() ? m_game.found() : isShown ? &things[number] : nullptr;
    const auto& data = m_hall.tools().world.data;
    if (thing) canvas.Picture(at + inside, data.itemPictures.Icon(data.itemImages.IconOf(thing->item)));
    if (m_game.phase() == Revealing)
        DrawShine(canvas, at + Point{m_box.width / 2, m_box.height / 2}, m_box.width, m_game.progress());
}
