/*
 * Builds the settings window: two volume controls, the choice between whole screen and window, and
 * the switches. Clicks write straight into the game's options, and on each draw DrawContent sets
 * the volume and mode buttons from those options again, so the window keeps no copy of them.
 * Volume changes are saved after a click or when the slider is let go, and OnClose saves once
 * more. The server's options and the client's own switches share one sequence of numbers, by which
 * TakeClick tells them apart.
 */
#include "Options/GameSetting.h"

#include "Interface/Rows.h"
#include "Play/Chat/Chat.h"

namespace {

constexpr TextId FriendsFaces{522, 40}, WithoutGraphicsCard{1, 2};

constexpr int Silence = -10'000;
constexpr int Loudest = 3000; // the loudest volume, in steps above silence

// Groups of texts that announce a chat option that is switched on. The next group announces that it is off.
constexpr std::pair<int, int> Announced[] = {{5, 44}, {6, 46}, {7, 48}, {8, 20}, {9, 53}};

// Switch numbers below this are options of the server. The client's own three switches take the
// numbers from here on, so no two switches share a number.
constexpr int ServerOptionCount = static_cast<int>(ServerOption::Count);

} // namespace

const GameSetting::Volume GameSetting::Volumes[] = {{269, 270, 283, &GameOption::BGMVolume},
                                                    {272, 273, 284, &GameOption::SoundVolume, 65}};

GameSetting::GameSetting(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = {"gamein", 9, 1}, .at = {570, 0}, .size = {230, 321}}}, m_game{
                                                                                                      game} {
    for (const Volume& volume : Volumes) AddVolume(volume);
    constexpr auto mode = [](int first) {
        return ButtonLook{"btn_game", 2, {first, first + 1, first + 2, first}};
    };
    Buttons({{WholeScreen, ByPicture(), mode(27)}, {InWindow, ByPicture(), mode(30)}});
    Buttons({{279, {209, 1}, Cross, [this] { Hide(); }, {.key = Key::Escape}}});
    AddSwitches();
    Texts({{FriendsFaces, {160, 227}, Align::Centre}, {WithoutGraphicsCard, {160, 244}, Align::Centre}});
}

// The callbacks keep a reference to the volume, so it has to outlive the window, as the entries of
// the static table do. Without y the pictures give the places; with y 65 the buttons go to (59,
// 65) and (192, 65) and the thumb to (95, 68).
void GameSetting::AddVolume(const Volume& volume) {
    constexpr int step = 300, way = 71;
    constexpr ButtonLook quieter{"btn_game", 2, {9, 10, 11, 12}}, louder{"btn_game", 2, {13, 14, 15, 16}},
        grip{"btn_game", 2, {26, 26, 26, 26}};
    const auto at = [&](int x) { return volume.y ? Position{x, *volume.y} : ByPicture(); };
    const auto sized = [&](ButtonLook look) {
        if (volume.y) look.size = {29, 25};
        return look;
    };
    const auto change = [this, &volume](int by) {
        return [this, &volume, by] {
            SetSteps(volume, StepsOf(volume) + by);
            m_game.chat.saveOptions();
        };
    };
    Buttons({{volume.quieter, at(59), sized(quieter), change(-step)},
             {volume.louder, at(192), sized(louder), change(step)}});
    const ButtonImages images = m_ui.Pictures(grip);
    AddButton(volume.thumb, volume.y ? Point{95, *volume.y + 3} : images.normal.offset - area().origin(),
              {.kind = ButtonKind::Slider,
               .size = volume.y ? Size{19, 19} : images.size(),
               .images = images,
               .onClick = [this] { m_game.chat.saveOptions(); }, // the player has let go of it
               .onMove =
                   [this, &volume](const button_type& slider) {
                       SetSteps(volume, slider.GetScrollValue() * Loudest / Track::Whole);
                   },
               .across = Track{.length = way}});
}

void GameSetting::AddSwitches() {
    // Adds a click area and a tick for each number in the given rows. The tick reuses the same
    // rows with a condition, so it shows only while isOn holds for its number.
    const auto add = [this](Point at, const RowOptions& copies, const ByNumber<bool>& isOn,
                            const std::function<void(int)>& toggle) {
        const auto once = [this, toggle](int number) {
            if (TakeClick(number)) toggle(number);
        };
        Buttons({{"Switch%d", at + Point{2, 7}, Area(14, 14), once, copies}});
        auto marked = copies;
        marked.when = isOn;
        Texts({{[] { return FromUtf8("√"); }, at + Point{4, 8}, Align::Left, "$8", marked}});
    };
    const auto isOn = [this](int option) { return m_game.options.Has(static_cast<ServerOption>(option)); };
    const auto toggle = [this](int option) { Toggle(option); };
    // Numbers 0 to 4 form the left column and 5 to 9 the right one, from y 122 down to 198.
    for (const auto& [first, x] : {std::pair{0, 87}, {5, 193}})
        add({x, 122}, {.count = 5, .step = {0, 19}, .first = first}, isOn, toggle);
    add({87, 217}, {.first = ServerOptionCount - 1}, isOn, toggle);

    auto& option = m_game.option;
    constexpr PictureId box{"gamein", 39, 0}; // the other boxes belong to the background
    Pictures({{box, {195, 223}}, {box, {195, 242}}});
    add(
        {87, 236}, {.first = ServerOptionCount}, [&option] { return option.TutorialHelpMessage; },
        [&option](int) { option.TutorialHelpMessage = !option.TutorialHelpMessage; });
    add(
        {193, 217}, {.first = ServerOptionCount + 1}, [&option] { return option.InstDungeonParty; },
        [this, &option](int) {
            option.InstDungeonParty = !option.InstDungeonParty;
            // The party window follows the new value at once.
            m_ui.windows.ShowWindow(option.InstDungeonParty, WindowId::CPartyUI);
        });
    add(
        {193, 236}, {.first = ServerOptionCount + 2}, [&option] { return option.EmulationOnly; },
        [&option](int) { option.EmulationOnly = !option.EmulationOnly; });
}

// Turns the stored value into 0 to 3000 steps: -300 gives 2700, and the -10000 of silence is
// clamped to 0.
int GameSetting::StepsOf(const Volume& volume) const {
    return std::clamp(m_game.option.*volume.value + Loudest, 0, Loudest);
}

// The reverse of StepsOf: 2700 steps store -300, and anything above 3000 stores 0. At 0 or below
// it stores Silence instead of -3000; one louder click from there gives 300 steps, stored as
// -2700.
void GameSetting::SetSteps(const Volume& volume, int steps) {
    m_game.option.*volume.value = steps <= 0 ? Silence : std::min(steps, Loudest) - Loudest;
}

// Two quick clicks on a switch count as one.
bool GameSetting::TakeClick(int number) {
    constexpr Milliseconds quick = 500;
    const Milliseconds now = m_game.world.now();
    // A refused click doesn't move the deadline: after a click at 0 ms, one at 300 is ignored and
    // one at 600 counts. A click on a different switch counts at once.
    if (number == m_clicked && !m_settled.IsOver(now)) return false;
    m_clicked = number;
    m_settled = {now + quick};
    return true;
}

void GameSetting::Toggle(int option) {
    const bool on = !m_game.options.Has(static_cast<ServerOption>(option));
    m_game.options.Set(static_cast<ServerOption>(option), on);
    // Off adds 1 to the group, so option 5 announces group 44 when switched on and 45 when
    // switched off. Options without an entry change without a notice.
    for (const auto& [which, group] : Announced)
        if (which == option) m_game.world.Tell({group + !on, 0}, NoticeColour::Blue);
}

// The buttons belong to the shared table, so they are set to the current options.
void GameSetting::OnClose() { m_game.chat.saveOptions(); }

void GameSetting::DrawContent(const Canvas&) {
    auto& table = m_ui.table;
    for (const Volume& volume : Volumes) {
        const int steps = StepsOf(volume);
        table.enable_button(volume.quieter, steps > 0);
        table.enable_button(volume.louder, steps < Loudest);
        const auto thumb = table.at(volume.thumb);
        // While the thumb is held, the drag sets the volume; moving the thumb from here would work
        // against the player's hand.
        if (thumb && thumb->state != ButtonState::Pressed)
            table.set_button_scroll_pos(volume.thumb, steps * Track::Whole / Loudest);
    }
    // Only the mode that isn't in use can be clicked.
    table.enable_button(WholeScreen, m_game.option.StartWindowMode);
    table.enable_button(InWindow, !m_game.option.StartWindowMode);
}
