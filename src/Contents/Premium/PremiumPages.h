/*
 * Declares three pages that share their head, tabs and rules for closing through PremiumPage, and
 * a details window that stands apart from them. The pages can change Premium, while the details
 * window only reads it. Which benefit it shows is passed through Premium::inspected.
 */
#pragma once
// Three windows of the membership, which work like pages, and the details of a benefit.

#include "Interface/Window.h"
#include "Premium/Premium.h"

class PremiumPage : public window {
public:
    void Show(int mode) override; // only opens for members

protected:
    // `number` is the page's place among the tabs, from 0 to 2, and also selects its background.
    PremiumPage(Ui& ui, Premium& premium, int id, int number);

    // Adds the grade and the remaining time.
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

    // Has no count here, because the number of benefits varies; DrawContent sets it.
    ScrollModel m_scroll{.visible = 11};
};

class PremiumMenefitDetailUI final : public window {
public:
    static constexpr int Id = WindowId::PremiumMenefitDetailUI;

    PremiumMenefitDetailUI(Ui& ui, const Premium& premium);

private:
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    // Null if the list no longer has the inspected index.
    const Benefit* benefit() const;

    const Premium& m_premium;
};

class PremiumEffectUI final : public PremiumPage {
public:
    static constexpr int Id = WindowId::PremiumEffectUI;

    PremiumEffectUI(Ui& ui, Premium& premium);

private:
    void OnOpen(int) override { m_scroll.first = 0; }

    // The number of blessings is fixed, so the count needs no update.
    ScrollModel m_scroll{.visible = 9, .count = Blessings};
};

class PremiumAvatarUI final : public PremiumPage {
public:
    static constexpr int Id = WindowId::PremiumAvatarUI;

    PremiumAvatarUI(Ui& ui, const World& world, Premium& premium);
};
