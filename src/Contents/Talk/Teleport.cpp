/*
 * Lists the profile's teleport texts with their prices and asks the server for the one that the
 * player picks. Opening the window sizes the list and forgets the last choice. A click stores the
 * row's index, and Ok sends that row's value1 and hides the window.
 */
#include "Talk/Teleport.h"

#include "Graphic/TextCodes.h"
#include "Support/At.h"

Teleport::Teleport(Ui& ui, const GameTools& game)
    : window{ui, {.id = Id, .background = {"gamein", 12, 0}, .size = {286, 460}}}, m_game{game} {
    const auto& texts = game.world.data.profile.teleportTexts;
    const auto row = [&texts](int i) -> const Profile::TeleportText& { return At(texts, i); };
    // A negative value2 is shown as 0; cast directly, -1 would become a huge unsigned price.
    List({.scroll = m_places,
          .at = {40, 114},
          .step = 18,
          .columns = {{[row](int i) { return row(i).text; }, {6, 3}},
                      {[row](int i) { return Money(static_cast<std::uint64_t>(std::max(0, row(i).value2))); },
                       {178, 3},
                       Align::Right}},
          .row = {184, 18},
          .chosen = [this](int i) { return i == m_chosen; },
          .onClick = [this](int i) { m_chosen = i; }});
    Buttons({
        {358, {265, 0}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"Ok",
         {85, 406},
         OkButton,
         [this] { Go(); },
         {.enabled = [this] { return m_chosen.has_value(); }, .key = Key::Enter}},
        {"Cancel", {151, 406}, CancelButton, [this] { Hide(); }},
    });
}

void Teleport::OnOpen(int) {
    m_places.SetCount(static_cast<int>(m_game.world.data.profile.teleportTexts.size()));
    m_places.MoveTo(0);
    m_chosen.reset();
}

// Dereferences m_chosen without a check, so it relies on the enabled condition of the Ok button.
void Teleport::Go() {
    const auto& texts = m_game.world.data.profile.teleportTexts;
    m_game.net.game().Send(PacketWriter{97, 2}.u8(static_cast<std::uint32_t>(At(texts, *m_chosen).value1)));
    Hide();
}
