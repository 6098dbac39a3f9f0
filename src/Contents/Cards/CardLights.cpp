/*
 * Draws two kinds of light, both timed by the world's clock and not by the frame rate. A packet
 * stores an aura number for each character, and DrawAura loops the ring for as long as that number
 * isn't 0. Flash only notes the time and the direction; DrawFlash works out the frame from them,
 * and drops the note after the last one.
 */
#include "Cards/CardLights.h"

#include "Graphic/Quads.h"
#include "World/DrawObjects.h"

CardLights::CardLights(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{16, 15, &CardLights::RecvLegendCardset}});
    m_places.Attach({
        {CharacterPlace::Cards, &CardLights::DrawAura},
        {CharacterPlace::HeroCards, &CardLights::DrawFlash},
    });
}

void CardLights::Flash(bool begins) { m_flash = {m_game.world.now(), begins}; }

void CardLights::RecvLegendCardset(PacketReader in) {
    const auto id = in.u32();
    const int aura = in.u8();
    const bool on = in.u8() != 0;
    // An unknown character is ignored. Switching off stores 0, which DrawAura treats like no
    // entry.
    if (const char_type* who = id == NoCharacter ? nullptr : m_game.world.characters.find_char_index(id))
        m_auras[*who] = on ? aura : 0;
}

namespace {

// Draws one of the pictures, enlarged around its middle.
void DrawRing(const RenderTarget& view, const char_type& who, const EffectRecord& ring, std::size_t frame,
              float scale, Point from, Colour colour) {
    const ImgRecord& picture = ring.frames[frame % ring.frames.size()];
    draw_texture_quad(view, Box::around(Exact(who.screen() + from), picture.size, scale), picture,
                      {.colour = colour, .blend = Blend::Light});
}

} // namespace

void CardLights::DrawAura(const RenderTarget& view, const DrawObject& who) {
    constexpr int auraEffect = 8000; // number of an effect
    const int* aura = m_auras.Find(*who.character);
    const auto* ring = m_game.world.effects.files.FindEffectGroup(auraEffect);
    // Must come before the next lines, which divide by the number of frames.
    if (!aura || *aura == 0 || !ring || ring->frames.empty() || !view.quads()) return;
    const auto count = ring->frames.size();
    const auto frame = m_game.world.now() / static_cast<Milliseconds>(std::max(ring->interval, 1)) % count;
    // The ring shrinks while it plays: with 10 frames the scale is 2 at frame 0, 1 at frame 5 and
    // 0.2 at frame 9.
    const float scale = 2 - 2 * static_cast<float>(frame) / static_cast<float>(count);
    DrawRing(view, *who.character, *ring, frame, scale, {-4, -55}, White);
}

void CardLights::DrawFlash(const RenderTarget& view, const DrawObject& hero) {
    constexpr int ringEffect = 6, shone = 259; // numbers of an effect and of a sound
    constexpr int perFrame = 31;
    const auto* ring = m_game.world.effects.files.FindEffectGroup(ringEffect);
    if (!m_flash || !m_game.world.characters.IsHero(*hero.character) || !ring) return;
    const auto frame =
        (m_game.world.now() - m_flash->since) / static_cast<Milliseconds>(std::max(ring->interval, 1));
    // The sound starts with the third frame. `heard` is only set once that frame is reached, so it
    // plays once per flash.
    if (frame > 1 && !std::exchange(m_flash->heard, true)) m_game.world.sound.PlaySound(shone);
    // Also ends a flash whose effect has no frames, so DrawRing never divides by zero.
    if (frame >= ring->frames.size()) return m_flash.reset();
    // Frame 8 gives 248; frame 9 would give 279, too much for a colour byte.
    const int risen = std::min(static_cast<int>(frame) * perFrame, 255);
    const auto bright = static_cast<std::uint8_t>(m_flash->begins ? risen : 255 - risen);
    if (view.quads())
        DrawRing(view, *hero.character, *ring, frame, 1.5f, {10, -90}, {bright, bright, bright, 255});
}
