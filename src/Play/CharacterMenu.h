#pragma once
// The menu that opens with a right click on another player. Features add the entries, and only added entries
// are shown:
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
    void Open(); // for the player under the pointer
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
    std::unique_ptr<ButtonSet> m_buttons; // null until the pictures are loaded
    std::uint32_t m_who = NoCharacter;
    PlaceHooks<CharacterMenu> m_places;
};
