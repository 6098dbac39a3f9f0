#include "Help/Help.h"

#include "Graphic/Quads.h"
#include "Help/HelpBook.h"
#include "Play/Invitations.h"

namespace {

// Covers the screen until the player presses a key or clicks.
class HelpMode final : public window {
public:
    HelpMode(Ui& ui, const GameTools& game, const std::string& version)
        : window{ui, {.id = WindowId::HelpMode, .images = {{"Help", "data\\ext\\help.dat"}}, .size = Screen}},
          m_game{game} {
        Buttons(
            {{"Book", {681, 9}, {"Help", 1, {11, 12, 13, 14}}, [this] { OpenBook(); }, {.key = Key::Enter}}});
        Keys({{Key::Escape, [this] { Hide(); }}});
        Texts({{[&version] { return "$P$9Ver." + version.substr(std::min<std::size_t>(2, version.size())); },
                {520, 25}}});
    }

    bool OnMouse(const MousePress& press) override {
        if (!window::OnMouse(press)) Hide();
        return true;
    }

private:
    void OpenBook() {
        if (m_game.invitations.isSelling()) return;
        Hide();
        m_ui.windows.ShowWindow(1, HelpBook::Id);
    }
    void DrawContent(const Canvas& canvas) override {
        constexpr int light = 160; // that stays, of 255
        draw_screen_fade(canvas.target(), light, Blend::Glow);
        canvas.Picture({}, m_ui.Picture({"Help", 0, 0}));
    }

    const GameTools& m_game;
};

// These windows would cover the help, so they are closed.
constexpr int InTheWay[] = {WindowId::UxEvolutionEquip,        WindowId::PremiumEffectUI,
                            WindowId::PremiumAvatarUI,         WindowId::PremiumMainInfoUI,
                            WindowId::CharmsEffectStateInfoUI, WindowId::CharmsEffectManagementUI,
                            WindowId::cAvatarManagementUI,     WindowId::cAvatarDetailUI};

} // namespace

Help::Help(const GameTools& game) : m_game{game}, m_places{game.places, *this} {
    m_hooks = {
        game.ui.windows.Provide(WindowId::HelpMode,
                                [this] { return std::make_shared<HelpMode>(m_game.ui, m_game, version); }),
        game.ui.windows.Provide<HelpBook>(game.world.files.folder),
        game.invitations.OnReceived.Add([this] { Close(); })};
    m_places.Attach({
        {KeyPlace::HelpMode, &Help::LeaveByKey},
        {KeyPlace::Help, &Help::PressKey},
    });
}

void Help::Close() {
    for (const int id : {WindowId::HelpMode, WindowId::HelpBook}) m_game.ui.windows.ShowWindow(0, id);
}

// Other keys keep their normal functions; Escape presses a button.
bool Help::LeaveByKey(const KeyEvent& key) {
    if (key.pressed && key.key != Key::F1 && key.key != Key::Enter && key.key != Key::Escape)
        m_game.ui.windows.ShowWindow(0, WindowId::HelpMode);
    return false;
}

bool Help::PressKey(const KeyEvent& key) {
    if (key.key != Key::F1 || !key.pressed || key.repeated) return false;
    auto& windows = m_game.ui.windows;
    if (windows.IsShown(WindowId::ItemTrade)) return false;
    if (isOpen() || isBookOpen()) return Close(), false;
    if (windows.IsShown(WindowId::cAttendance_UI)) return false;
    OnOpen();
    if (m_game.ui.held.Holds(*windows.GetWindow(WindowId::HelpMode)))
        return false; // something else fills the screen
    for (const int id : InTheWay) windows.ShowWindow(0, id);
    windows.ShowWindow(1, WindowId::HelpMode);
    return false;
}
