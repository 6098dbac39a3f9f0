/*
 * Draws a health bar over one character, from the gauge that the world keeps. The constructor
 * hooks Draw into the place for names, so it gets one character per call and returns at once
 * unless the gauge is known, not empty and belongs to that character.
 */
#include "World/TargetBar.h"

#include "Graphic/Quads.h"
#include "World/World.h"

TargetBar::TargetBar(World& world, const ImgProcess& textures, CFontMng& fonts, Places& places)
    : m_world{world}, m_textures{textures}, m_fonts{fonts},
      m_hook{places.character.Add(CharacterPlace::Name, [this](const RenderTarget& view,
                                                               const DrawObject& who) { Draw(view, who); })} {
}

void TargetBar::Draw(const RenderTarget& view, const DrawObject& who) const {
    constexpr int ground = 61, filled = 62; // numbers of textures
    constexpr int height = 5, overHead = 26, narrowest = 40;
    const auto& gauge = m_world.gauge;
    const char_type& target = *who.character;
    if (!gauge.known || gauge.id != target.id() || gauge.max_hit == 0 || gauge.hit == 0) return;
    const int width = std::max(TextPainter{m_fonts, view}.Width(target.identity.label) + 4, narrowest);
    const Point at = target.screen() + Point{-width / 2, target.box.top - overHead};
    draw_texture_quad(view, Box::at(at, {width, height}), m_textures.Getdata(ground));
    // The filled share of the bar: 30 of 120 gives 0.25, and a hit above max_hit still stops at 1.
    const float part = std::min(static_cast<float>(gauge.hit) / static_cast<float>(gauge.max_hit), 1.f);
    draw_texture_quad(view, Box::at(at, {width, height - 1}, part), m_textures.Getdata(filled));
}
