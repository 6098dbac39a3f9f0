#pragma once
// Texts that the server or a quest shows anywhere on the screen. Each has a key with which it can be replaced
// or removed.
//
//     texts.set_screen_text({.key = 3, .area = {100, 80, 400, 120}, .colour = White, .text = "$6Run!"});
//     texts.Remove(3);

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/Chat.h"

struct ScreenText {
    int key = 0;
    Rect area = {};
    Colour colour = White;
    std::string text = {};
    Colour box = Argb(0); // background
};

class ScreenTexts {
public:
    static constexpr std::size_t Most = 11;

    ScreenTexts(Chat& chat, CFontMng& fonts);
    ScreenTexts(const ScreenTexts&) = delete;

    void set_screen_text(ScreenText text); // ignored when there are too many
    void Remove(int key);                  // 0: all
    const std::vector<ScreenText>& texts() const { return m_texts; }

private:
    void Draw(const RenderTarget& screen) const;
    void RecvBoxShow(PacketReader in);
    void RecvBoxHide(PacketReader in);

    const Questions& m_ask;
    CFontMng& m_fonts;
    std::vector<ScreenText> m_texts;
    CRecvRegistHandler<ScreenTexts> m_packets;
    std::vector<Hook> m_hooks;
};
