#pragma once
// Effects that help or hinder the hero for a while: two rows of icons at the top right, with the remaining
// seconds.

#include "Interface/Window.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Deadline.h"

class CBuffUI final : public window {
public:
    static constexpr int Id = WindowId::CBuffUI;

    CBuffUI(Ui& ui, const GameTools& game);

    struct Buff {
        std::uint32_t item; // the item whose icon is shown
        bool ofZone;        // ends when the hero changes the zone
        std::optional<Deadline> until;
    };
    using Row = std::vector<Buff>;
    const std::array<Row, 2>& rows() const { return m_rows; }

private:
    static constexpr std::size_t MostIcons = 100; // in a row; only the first ones fit on the screen
    void SetBuffIcon(std::size_t row, const Buff& buff, bool on);
    void Follow(); // updates the icons of the hero's states
    void ExpireZoneBuffs();
    void Clear();
    void DrawContent(const Canvas& canvas) override;

    void RecvBuffIcon(PacketReader in);

    const World& m_world;
    std::array<Row, 2> m_rows;
    std::array<bool, State::Count> m_states{}; // states whose icons are visible
    CRecvRegistHandler<CBuffUI> m_packets;
    PlaceHooks<CBuffUI> m_places;
};
