#pragma once
// A list of what the hero has done, which the server keeps and sends page by page.

#include "Network/CRecvRegistHandler.h"
#include "Play/EventScreen.h"
#include "Support/Awaited.h"

class Archives final : public EventScreen {
public:
    static constexpr int Id = WindowId::Archives;
    struct Deed {
        std::string date, name;
        int kind = 0;
        std::uint32_t value = 0;
    };

    Archives(const GameTools& game);

    const std::vector<Deed>& deeds() const { return m_deeds; }

private:
    void AddControls();
    void OnClose() override;
    void Ask(std::uint32_t page);
    bool MayTurn(int by) const;
    void RecvCharArchivesPutBegin(PacketReader in);
    void RecvCharArchivesPutList(PacketReader in);

    std::vector<Deed> m_deeds; // on the current page
    std::uint32_t m_page = 0, m_pages = 0;
    Awaited<> m_asked;
    CRecvRegistHandler<Archives> m_packets;
    Hook m_service;
};
