#pragma once
// The window of the blessing: level, effects and free points, with an explanation beside it.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Blessing;

// The hero's status and the blessing lead to each other through tabs on the left.
enum class StatusTab { Status, Blessing };
void AddStatusTabs(Controls& window, StatusTab open, ButtonAction switches);

class CDivineProtectionMainUI final : public window {
public:
    static constexpr int Id = WindowId::CDivineProtectionMainUI;
    enum Mode { Main = 1, Rules, Help };

    CDivineProtectionMainUI(Ui& ui, const GameTools& game, Blessing& blessing);

    bool Covers(Point at) const override; // includes the explanation beside the window

private:
    void AddMain();
    void AddEffects();
    void AddDetail();
    std::string ValueText(int row) const;
    std::optional<int> EffectOf(int row) const;
    std::string DetailText(int row) const;
    std::vector<std::uint32_t> Messages() const;

    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    static constexpr int DetailRect = 215;
    const GameTools& m_game;
    Blessing& m_blessing;
    ImgRecord m_detail;
    Point m_detailAt; // relative to the window
    ScrollModel m_lines{.visible = 5};
};
