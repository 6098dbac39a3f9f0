#pragma once
// The three pages of the membership, each a window, and what is known of one benefit.

#include "Interface/Window.h"
#include "Premium/Premium.h"

class PremiumPage : public window {
public:
    void Show(int mode) override; // to members

protected:
    PremiumPage(Ui& ui, Premium& premium, int id, int number);

    // The grade and the time that is left.
    void AddHead(Point grade, Point time);
    std::string GradeName() const;

    Premium& m_premium;
};

class PremiumMainInfoUI final : public PremiumPage {
public:
    static constexpr int Id = WindowId::PremiumMainInfoUI;

    PremiumMainInfoUI(Ui& ui, Premium& premium);

private:
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    ScrollModel m_scroll{.visible = 11};
};

class PremiumMenefitDetailUI final : public window {
public:
    static constexpr int Id = WindowId::PremiumMenefitDetailUI;

    PremiumMenefitDetailUI(Ui& ui, const Premium& premium);

private:
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    const Benefit* benefit() const;

    const Premium& m_premium;
};

class PremiumEffectUI final : public PremiumPage {
public:
    static constexpr int Id = WindowId::PremiumEffectUI;

    PremiumEffectUI(Ui& ui, Premium& premium);

private:
    void OnOpen(int) override { m_scroll.first = 0; }

    ScrollModel m_scroll{.visible = 9, .count = Blessings};
};

class PremiumAvatarUI final : public PremiumPage {
public:
    static constexpr int Id = WindowId::PremiumAvatarUI;

    PremiumAvatarUI(Ui& ui, const World& world, Premium& premium);
};
