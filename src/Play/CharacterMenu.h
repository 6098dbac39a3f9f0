#pragma once
// What the hero can do with another player: a right click on him opens the menu beside him. Each feature adds
// what it offers, and only that is to be seen:
//
//     m_entry = game.characterMenu.Add(CharacterMenu::Party, [this](const char_type& who) { Invite(who); });

#include "Interface/ButtonSet.h"
#include "Interface/Ui.h"
#include "Places/PlaceHooks.h"
#include "World/World.h"

class CharacterMenu {
public:
    enum Entry { Trade, Party, Equipment, HunterClub, Battle, Entries }; // from top to bottom
    using Action = std::function<void(const char_type&)>;

    CharacterMenu(Places& places, Ui& ui, CFontMng& fonts, World& world);
    CharacterMenu(const CharacterMenu&) = delete;

    [[nodiscard]] Hook Add(Entry entry, Action does);

    bool shown() const { return m_buttons && m_buttons->active; }

private:
    void Open(); // on whom the pointer means
    void Choose(int entry);
    bool Close();
    bool OnMove(const MouseInput& mouse);
    bool OnPress(const MouseInput& mouse);
    bool OnRelease(const MouseInput& mouse);
    void Draw(const RenderTarget& screen) const;

    Ui& m_ui;
    CFontMng& m_fonts;
    World& m_world;
    std::array<std::weak_ptr<const Action>, Entries> m_actions;
    std::unique_ptr<ButtonSet> m_buttons; // once their pictures are there
    std::uint32_t m_who = NoCharacter;
    PlaceHooks<CharacterMenu> m_places;
};
